using Mirevo.StepGraph.Activities;

namespace Mirevo.Activities.Observing.Instructions;

/// <summary>What an exercise is about.</summary>
/// <param name="LeftRuleText">Empty where there is one kind of behaviour; then the right rule is the only one.</param>
public sealed record ObservationRulesPanelData(
    ObservationInstructionsPanelPlatform Platform,
    string Title,
    string ListenToText,
    string LeftRuleText,
    string RightRuleText,
    string ChoicesText,
    string PromptText) : ActivityData
{
    public bool IsCategorised => LeftRuleText.Length > 0;

    public override bool IsValid() => Title.Length > 0 && ListenToText.Length > 0 && ChoicesText.Length > 0
        && RightRuleText.Length > 0 && PromptText.Length > 0;
}

/// <summary>How triggers are pulled.</summary>
public sealed record ObservationVrTutorialPanelData(string Title, IReadOnlyList<string> Instructions, string ButtonText) : ActivityData
{
    public override bool IsValid() => Title.Length > 0 && Instructions is [{ Length: > 0 }, ..] && ButtonText.Length > 0;
}

using Mirevo.StepGraph;

namespace Mirevo.Selection.Steps;

/// <summary>Asks the learner who they want to be.</summary>
public sealed class AvatarSelectionNode : StepNode
{
    /// <summary>The onboarding asks.</summary>
    public bool OnboardingAvatarSelection { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiateSequence<AvatarSelectionSequence>().OnboardingAvatarSelection = OnboardingAvatarSelection;
    }
}

/*
 * Puts the choice of a coach into the step graph. On entry it forgets the former coach, then
 * either leaves at once through the skip output or starts the selection sequence, whose WasSkipped
 * decides the output in the end.
 */
using Mirevo.Analysis.Reports;
using Mirevo.LanguageModel;
using Mirevo.LanguageModel.Coaching;
using Mirevo.StepGraph;

namespace Mirevo.Roleplay.Coaching;

/// <summary>Lets the learner choose a coach, if the customisation offers one.</summary>
public sealed class AICoachSelectionNode : StepNode
{
    private const string ActivitySkipped = "activitySkipped";

    private AICoachSelectionSequence? _sequence;

    public AICoachCategory AiCoachCategory { get; set; } = AICoachCategory.SelfReflection;

    public override IEnumerable<string> Outputs => [.. base.Outputs, ActivitySkipped];

    public override void OnEnter()
    {
        base.OnEnter();
        _sequence = null;
        RoleplayConversationTracker.Current.ForgetCoach();
        // Nobody comes to a talk in which no one speaks.
        if (!LLMRequestsData.CanUseLLM || !AICoachSettingsHelper.IsCategoryEnabled(AiCoachCategory) || AICoachSettingsHelper.GetSelectedCoach() is null)
        {
            OnExit(ActivitySkipped);
            return;
        }
        _sequence = InstantiateSequenceFromBank<AICoachSelectionSequence>("AICoachSelection");
        _sequence?.Category = AiCoachCategory;
    }

    /// <summary>
    /// A learner's skip overrides the port asked for. When OnEnter leaves early there is no
    /// sequence yet, so its own port goes through unchanged.
    /// </summary>
    public override void OnExit(string preferredExitPort) => base.OnExit(_sequence is { WasSkipped: true } ? ActivitySkipped : preferredExitPort);
}

/*
 * Starts a free talk when its step is entered and chooses the way on when it is left. The settings
 * pass from this node to a sequence out of the bank, which reads them once its timeline runs; the
 * outcome comes back through the shared RoleplayState.
 */
using Mirevo.LanguageModel;
using Mirevo.LanguageModel.Coaching;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Roleplay;

/// <summary>A free talk with the people of the customisation.</summary>
public sealed class LLMConversationNode : StepNode
{
    /// <summary>The learner wants to try again, because the talk could not begin.</summary>
    public const string RESTART = "restart";

    public LLMConversationMode ConversationMode { get; set; }

    public AICoachCategory AiCoachCategory { get; set; }

    public Script? IntroScript { get; set; }

    public Script? ExitScript { get; set; }

    public Script? TerminationScript { get; set; }

    /// <summary>
    /// The sequence gets this same list, not a copy, so later changes to it show there too.
    /// </summary>
    public List<string> ChatInitOverrides { get; set; } = [];

    /// <summary>The answer of the report that an audience asks about.</summary>
    public int SectionIndex { get; set; }

    public string ContextId { get; set; } = "";

    /// <summary>
    /// If false, the sequence initialises the ReportManager anew before the talk.
    /// </summary>
    public bool AppendToPreviousMetrics { get; set; }

    public override IEnumerable<string> Outputs => [.. base.Outputs, RESTART];

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<LLMConversationSequence>("LLMConversation") is not { } sequence)
            return;
        (sequence.IntroScript, sequence.ExitScript, sequence.TerminationScript) = (IntroScript, ExitScript, TerminationScript);
        // Only the mode Normal lets the chosen first speaker count; in the others the AI begins.
        sequence.Kind = new TalkKind(ConversationMode, AiCoachCategory, SectionIndex);
        (sequence.ChatInitOverrides, sequence.ContextId) = (ChatInitOverrides, ContextId);
        (sequence.AppendToPreviousMetrics, sequence.NodeName) = (AppendToPreviousMetrics, Name);
    }

    /// <summary>
    /// Ignores the preferred port: RestartRequired, set when the learner retries a failed opening,
    /// decides alone.
    /// </summary>
    public override void OnExit(string preferredExitPort) => base.OnExit(RoleplayState.Current.RestartRequired ? RESTART : "exit");
}

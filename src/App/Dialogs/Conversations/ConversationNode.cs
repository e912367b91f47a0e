using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Conversations;

/// <summary>A conversation in which the learner chooses what to say.</summary>
public sealed class ConversationNode : StepNode
{
    public const string Restart = "restart";

    public Conversation? Conversation { get; set; }

    public List<StepTemplate> ConversationAddonsPrefabs { get; set; } = [];

    public override IEnumerable<string> Outputs => Conversation switch
    {
        { CategorisedAnswers: true } talk => Enumerable.Range(0, talk.CategoryTally.Count + (talk.CheckForEvenlyDistributed ? 1 : 0)).Select(PortOf),
        _ => base.Outputs,
    };

    public override IEnumerable<string> OptionalOutputs =>
        [.. base.OptionalOutputs, Restart, .. ConversationAddonsPrefabs.SelectMany(static addon => addon.Ports)];

    public override IEnumerable<string> Terms => Conversation?.FindTerms() ?? [];

    public override IEnumerable<string> Problems => Conversation?.FindProblems() ?? ["it has no conversation"];

    /// <param name="category">From 0.</param>
    public static string PortOf(int category) => $"categories {category}";

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<ConversationSequence>("Conversation") is not { } sequence)
            return;
        sequence.Conversation = Conversation!;
        sequence.Addons = ConversationAddonsPrefabs;
    }
}

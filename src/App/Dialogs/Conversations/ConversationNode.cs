/*
 * Puts a conversation into the step graph: it names the ports and texts, reports authoring
 * problems and, on entry, hands the conversation and its add-ons to a ConversationSequence. That
 * sequence leaves through these ports, so Outputs has to agree with what its Leave method picks.
 */
using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Conversations;

/// <summary>A conversation in which the learner chooses what to say.</summary>
public sealed class ConversationNode : StepNode
{
    public const string Restart = "restart";

    public Conversation? Conversation { get; set; }

    public List<StepTemplate> ConversationAddonsPrefabs { get; set; } = [];

    /// <summary>
    /// Three categories give "categories 0" to "categories 2"; CheckForEvenlyDistributed adds
    /// "categories 3", the index for equal tallies. Categories go before add-on ports, because
    /// Leave does not raise OnCustomExitPort for them.
    /// </summary>
    public override IEnumerable<string> Outputs => Conversation switch
    {
        { CategorisedAnswers: true } talk => Enumerable.Range(0, talk.CategoryTally.Count + (talk.CheckForEvenlyDistributed ? 1 : 0)).Select(PortOf),
        _ when AddonPorts.Any() => AddonPorts,
        _ => base.Outputs,
    };

    public override IEnumerable<string> OptionalOutputs => [.. base.OptionalOutputs, Restart, .. AddonPorts];

    public override IEnumerable<string> Terms => Conversation?.FindTerms() ?? [];

    public override IEnumerable<string> Problems
    {
        get
        {
            if (!Outputs.Contains("exit") && FindLink("skip") is null && FindLink("exit") is null)
                yield return "whoever skips it is stuck: port \"skip\" or \"exit\" has to lead somewhere";
            foreach (string problem in Conversation?.FindProblems() ?? ["it has no conversation"])
                yield return problem;
        }
    }

    /// <summary>Where an add-on leads on, if one does.</summary>
    private IEnumerable<string> AddonPorts => ConversationAddonsPrefabs.SelectMany(static addon => addon.Ports);

    /// <param name="category">From 0.</param>
    public static string PortOf(int category) => $"categories {category}";

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<ConversationSequence>("Conversation") is not { } sequence)
            return;
        // OnStart reads Conversation.Script and TimelineCR instantiates Addons, so both have to be
        // set before these run.
        sequence.Conversation = Conversation!;
        sequence.Addons = ConversationAddonsPrefabs;
    }
}

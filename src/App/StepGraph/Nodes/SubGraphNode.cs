/*
 * Pushes the nested graph on the sequencer's stack; this node's graph continues once that is
 * popped.
 */
namespace Mirevo.StepGraph.Nodes;

/// <summary>Plays another graph as one step.</summary>
public class SubGraphNode : StepNode
{
    public Lazy<MVNodeGraph>? SubGraph { get; set; }

    /// <summary>
    /// Tests only for null, so the check does not build the nested graph.
    /// </summary>
    public override IEnumerable<string> Problems => SubGraph is null ? ["it has no graph to play"] : [];

    public override void OnEnter()
    {
        base.OnEnter();
        if (SubGraph is null)
            Halt("has no graph to play.");
        else
            Sequencer.PushStackAndPlay(SubGraph.Value);
    }
}

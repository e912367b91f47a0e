namespace Mirevo.StepGraph;

/// <summary>Marks where a graph starts. It is never entered itself.</summary>
public sealed class StartNode : MVNode
{
    /// <summary>Empty for the usual start.</summary>
    public string ID { get; set; } = "";

    public override IEnumerable<string> Outputs => ["exit"];

    public StepNode? ExitNode => FindLink("exit")?.Other as StepNode;
}

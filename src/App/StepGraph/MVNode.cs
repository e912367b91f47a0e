namespace Mirevo.StepGraph;

/// <summary>A node of a step graph. Properties that can be set are the fields of its entry in the graph's file.</summary>
public abstract class MVNode
{
    private readonly List<Link> _links = [];
    private MVNodeGraph? _graph;

    /// <summary>What logs and reports call it.</summary>
    public string Name { get; private set; } = "";

    public MVNodeGraph Graph =>
        _graph ?? throw new InvalidOperationException($"{GetType().Name} \"{Name}\" is not in a graph yet.");

    /// <summary>Ways in.</summary>
    public virtual IEnumerable<string> Inputs => [];

    /// <summary>Ways out that the node may take: each has to lead somewhere.</summary>
    public virtual IEnumerable<string> Outputs => [];

    /// <summary>Ways out that the node does without where they lead nowhere.</summary>
    public virtual IEnumerable<string> OptionalOutputs => [];

    /// <summary>The texts that it cannot do without, for the check of authored graphs. Of terms with "|" between them, one is enough.</summary>
    public virtual IEnumerable<string> Terms => [];

    /// <summary>What else would leave a learner stuck, for the same check.</summary>
    public virtual IEnumerable<string> Problems => [];

    public override string ToString() => $"{GetType().Name} \"{Name}\" in graph \"{_graph?.Name}\"";

    internal void Attach(MVNodeGraph graph, string name) => (_graph, Name) = (graph, name);

    internal void AddLink(string port, MVNode other, string otherPort) => _links.Add(new Link(port, other, otherPort));

    /// <summary>The other end of the port's first link.</summary>
    internal Link? FindLink(string port)
    {
        foreach (var link in _links)
        {
            if (link.Port == port)
                return link;
        }
        return null;
    }
}

/// <summary>A connection as one of its nodes sees it.</summary>
internal sealed record Link(string Port, MVNode Other, string OtherPort);

using Newtonsoft.Json.Linq;

namespace Mirevo.StepGraph.Files;

/// <summary>A step graph as it is written, such as content/graphs/launch.json.</summary>
internal sealed record GraphFile
{
    public required string Name { get; init; }

    public bool AllowToSkipGraph { get; init; }

    /// <summary>One <see cref="NodeEntry"/> each.</summary>
    public required List<JObject> Nodes { get; init; }

    /// <summary>Four texts each: a node and its output port, the next node and its input port.</summary>
    public required List<JArray> Links { get; init; }
}

internal sealed record NodeEntry
{
    public required string ID { get; init; }

    /// <summary>Name of the class.</summary>
    public required string Kind { get; init; }

    /// <summary>What logs call it, if not by its id.</summary>
    public string? Name { get; init; }

    public JObject Fields { get; init; } = [];
}

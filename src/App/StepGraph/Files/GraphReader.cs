using Mirevo.Core.Content;
using Mirevo.Engine.Packs.Assets;
using Mirevo.UI;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.StepGraph.Files;

/// <summary>Makes a graph from its file and reports everything that is wrong in it.</summary>
public sealed class GraphReader
{
    private readonly ContentReport _report;
    private readonly string _file;
    private readonly JsonSerializer _serializer;

    // A node that could not be read is null, so that its links are not at fault as well.
    private readonly Dictionary<string, (JObject Entry, MVNode? Node)> _nodes = [];

    /// <summary>Ways out that lead somewhere, or would if nothing else were wrong.</summary>
    private readonly HashSet<(string Node, string Port)> _ledOn = [];

    private GraphReader(ContentReport report, string file, JsonSerializer? serializer)
    {
        _report = report;
        _file = file;
        _serializer = serializer
            ?? MakeSerializer(Path.GetDirectoryName(report.PathOf(file))!, new AssetReferenceConverter(""));
    }

    /// <summary>Reads what nodes hold. Graphs and templates may stand in other authored files as well.</summary>
    /// <param name="folder">Where other graphs are looked up.</param>
    public static JsonSerializer MakeSerializer(string folder, params JsonConverter[] converters) =>
        StrictContracts.MakeSerializer([new GraphConverter(folder), new TemplateConverter(), new ColourConverter(), .. converters]);

    /// <summary>New node objects each time. A graph with faults throws a <see cref="ContentException"/>.</summary>
    /// <param name="serializer">Of the file that names the graph, if its nodes can hold as much.</param>
    public static MVNodeGraph Load(string path, JsonSerializer? serializer = null)
    {
        var report = new ContentReport(Path.GetDirectoryName(path)!);
        var graph = new GraphReader(report, Path.GetFileName(path), serializer).Read();
        return graph is not null && report.Faults.Count == 0 ? graph : throw new ContentException(report.Faults);
    }

    /// <summary>Reports what is wrong, ways out included that lead nowhere.</summary>
    /// <param name="terms">Those that have a text where the graph plays; null if nobody knows.</param>
    public static void Check(ContentReport report, string file, IReadOnlySet<string>? terms, JsonSerializer? serializer = null)
    {
        var reader = new GraphReader(report, file, serializer);
        reader.Read();
        foreach (var (id, (entry, node)) in reader._nodes)
        {
            if (node is null)
                continue;
            foreach (string port in node.Outputs.Where(port => !reader._ledOn.Contains((id, port))))
                report.Add(file, entry, $"{node}: port \"{port}\" leads nowhere.");
            var templates = TemplatesOf(node).ToList();
            // A term with placeholders is only known when the graph plays.
            foreach (string term in node.Terms.Concat(templates.SelectMany(static one => one.Terms)).Where(term => !term.Contains("{{") && terms?.Overlaps(term.Split('|')) == false))
                report.Add(file, entry, $"{node}: there is no text \"{term.Replace("|", "\" or \"", StringComparison.Ordinal)}\".");
            foreach (string problem in node.Problems.Concat(templates.SelectMany(static one => one.Problems)))
                report.Add(file, entry, $"{node}: {problem}.");
        }
    }

    /// <summary>Those of all its fields, add-ons included.</summary>
    private static IEnumerable<StepTemplate> TemplatesOf(MVNode node) => node.GetType().GetProperties()
        .Where(static field => field.PropertyType.IsAssignableTo(typeof(StepTemplate)) || field.PropertyType.IsAssignableTo(typeof(IEnumerable<StepTemplate>)))
        .SelectMany(field => field.GetValue(node) as IEnumerable<StepTemplate> ?? [(StepTemplate)field.GetValue(node)!])
        .OfType<StepTemplate>();

    private MVNodeGraph? Read()
    {
        if (_report.ReadObject<GraphFile>(_file, _serializer) is not { } file)
            return null;
        var graph = new MVNodeGraph(file.Name) { AllowToSkipGraph = file.AllowToSkipGraph };
        foreach (var node in file.Nodes)
            _report.Try(_file, node, () => AddNode(graph, node), $"Node \"{node["id"]}\": ");
        foreach (var link in file.Links)
            _report.Try(_file, link, () => AddLink(graph, link));
        return graph;
    }

    private void AddNode(MVNodeGraph graph, JObject json)
    {
        var entry = json.ToObject<NodeEntry>(_serializer)!;
        if (!_nodes.TryAdd(entry.ID, (json, null)))
            throw new JsonSerializationException("there is another one with this id.");
        var node = Kinds<MVNode>.Make(entry.Kind)
            ?? throw new JsonSerializationException($"there is no kind \"{entry.Kind}\"; {Spelling.Suggest(entry.Kind, Kinds<MVNode>.Names)}");
        _serializer.Populate(entry.Fields.CreateReader(), node);
        _nodes[entry.ID] = (json, graph.Add(entry.Name ?? entry.ID, node));
    }

    private void AddLink(MVNodeGraph graph, JArray json)
    {
        if (json.ToObject<string[]>(_serializer) is not [var from, var output, var to, var input])
            throw new JsonSerializationException("A link takes a node, its output port, a node and its input port.");
        _ledOn.Add((from, output));
        if (FindNode(from) is not { } start || FindNode(to) is not { } end)
            return;
        if (!start.Outputs.Concat(start.OptionalOutputs).Contains(output))
            throw new JsonSerializationException($"{start} has no output port \"{output}\".");
        if (!end.Inputs.Contains(input))
            throw new JsonSerializationException($"{end} has no input port \"{input}\".");
        graph.Connect(start, output, end, input);
    }

    private MVNode? FindNode(string id) => _nodes.TryGetValue(id, out var found)
        ? found.Node
        : throw new JsonSerializationException($"There is no node \"{id}\".");
}

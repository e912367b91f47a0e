using Mirevo.Core.Content;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.StepGraph.Files;

/// <summary>Makes a graph from its file and collects everything that is wrong in it.</summary>
public sealed class GraphReader
{
    private readonly string _path;
    private readonly JsonSerializer _serializer;
    private readonly List<ContentFault> _faults = [];

    // A node that could not be read is null, so that its links are not at fault as well.
    private readonly Dictionary<string, MVNode?> _nodes = [];

    private GraphReader(string path)
    {
        _path = path;
        _serializer = StrictContracts.MakeSerializer(
            new GraphConverter(Path.GetDirectoryName(path)!), new TemplateConverter());
    }

    /// <summary>New node objects each time. A graph with faults throws a <see cref="ContentException"/>.</summary>
    public static MVNodeGraph Load(string path)
    {
        var reader = new GraphReader(path);
        var graph = reader.Read();
        return reader._faults.Count == 0 ? graph! : throw new ContentException(reader._faults);
    }

    /// <summary>Everything that is wrong, ways out included that lead nowhere.</summary>
    public static IReadOnlyList<ContentFault> Check(string path)
    {
        var reader = new GraphReader(path);
        reader.Read();
        reader.CheckWaysOut();
        return reader._faults;
    }

    private static int LineOf(JToken? token) => token is IJsonLineInfo place ? place.LineNumber : 0;

    private MVNodeGraph? Read()
    {
        MVNodeGraph? graph = null;
        Try(null, "", () =>
        {
            var file = Parse().ToObject<GraphFile>(_serializer)!;
            graph = new MVNodeGraph(file.Name) { AllowToSkipGraph = file.AllowToSkipGraph };
            foreach (var node in file.Nodes)
                Try(node, $"Node \"{node["id"]}\": ", () => AddNode(graph, node));
            foreach (var link in file.Links)
                Try(link, $"Link {link.ToString(Formatting.None)}: ", () => AddLink(graph, link));
        });
        return graph;
    }

    private JObject Parse()
    {
        using var reader = new JsonTextReader(File.OpenText(_path));
        return JObject.Load(reader, new() { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error });
    }

    private void AddNode(MVNodeGraph graph, JObject token)
    {
        var entry = token.ToObject<NodeEntry>(_serializer)!;
        if (!_nodes.TryAdd(entry.ID, null))
            throw new JsonSerializationException("There is another node with this id.");
        var node = Kinds<MVNode>.Make(entry.Kind)
            ?? throw new JsonSerializationException($"There is no node kind \"{entry.Kind}\".");
        _serializer.Populate(entry.Fields.CreateReader(), node);
        _nodes[entry.ID] = graph.Add(entry.Name ?? entry.ID, node);
    }

    private void AddLink(MVNodeGraph graph, JArray token)
    {
        if (token.ToObject<string[]>(_serializer) is not [var from, var output, var to, var input])
            throw new JsonSerializationException("It takes a node, its output port, a node and its input port.");
        if (FindNode(from) is not { } start || FindNode(to) is not { } end)
            return;
        if (!start.Outputs.Concat(start.OptionalOutputs).Contains(output))
            throw new JsonSerializationException($"{start} has no output port \"{output}\".");
        if (!end.Inputs.Contains(input))
            throw new JsonSerializationException($"{end} has no input port \"{input}\".");
        graph.Connect(start, output, end, input);
    }

    private MVNode? FindNode(string id) => _nodes.TryGetValue(id, out var node)
        ? node
        : throw new JsonSerializationException($"There is no node \"{id}\".");

    private void CheckWaysOut()
    {
        foreach (var node in _nodes.Values.OfType<MVNode>())
        {
            foreach (string port in node.Outputs.Where(port => node.FindLink(port) is null))
                _faults.Add(new ContentFault(_path, 0, $"{node}: port \"{port}\" leads nowhere."));
        }
    }

    /// <summary>Turns an error into a fault at its line, or else at the line of what was being read.</summary>
    private void Try(JToken? token, string what, Action read)
    {
        try
        {
            read();
        }
        catch (JsonException error)
        {
            int line = (error as JsonReaderException)?.LineNumber ?? (error as JsonSerializationException)?.LineNumber ?? 0;
            _faults.Add(new ContentFault(_path, line > 0 ? line : LineOf(token), what + error.Message));
        }
    }
}

/*
 * Checks how GraphReader turns a JSON file into a graph, and how it names faults. The tests write
 * the sample graph, mostly with one piece replaced, to a temporary file that Dispose deletes. Load
 * throws a ContentException at the first fault that keeps a graph from being read; Check collects
 * faults in a report instead, such as exits that lead nowhere and texts that are missing.
 */
using Mirevo.Core.Content;
using Mirevo.StepGraph.Files;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.App.Tests.StepGraph;

public sealed class GraphReaderTests : IDisposable
{
    private const string Graph = """
        {
          "name": "Test",
          "nodes": [
            { "id": "start", "kind": "StartNode" },
            { "id": "fade", "kind": "FadeNode", "name": "Fade out", "fields": { "fadeMode": "FadeOut", "duration": 1.5 } },
            { "id": "end", "kind": "EndNode" }
          ],
          "links": [
            ["start", "exit", "fade", "enter"],
            ["fade", "exit", "end", "enter"]
          ]
        }
        """;

    private readonly string _path = Path.GetTempFileName();

    public void Dispose() => File.Delete(_path);

    [Fact]
    public void AGraphIsReadAsNewObjectsEachTime()
    {
        File.WriteAllText(_path, Graph);
        var graph = GraphReader.Load(_path);
        var fade = Assert.IsType<FadeNode>(graph.FindEntryPoint(""));
        Assert.Equal((FadeNode.Mode.FadeOut, 1.5f, "Fade out"), (fade.FadeMode, fade.Duration, fade.Name));
        // Nodes keep state while they play, so two loads must not share them.
        Assert.NotSame(fade, GraphReader.Load(_path).FindEntryPoint(""));
        Assert.Empty(Check());
    }

    [Theory]
    [InlineData("\"FadeNode\"", "\"FaceNode\"", 5, "FaceNode")]
    [InlineData("\"duration\"", "\"durration\"", 5, "Node \"fade\": there is no field \"durration\"; there are \"duration\", ")]
    [InlineData("1.5", "\"long\"", 5, "long")]
    [InlineData("\"FadeOut\"", "\"Out\"", 5, "Out")]
    [InlineData("\"id\": \"end\"", "\"id\": \"fade\"", 6, "fade")]
    [InlineData("[\"fade\", \"exit\"", "[\"fade\", \"out\"", 10, "out")]
    [InlineData("\"end\", \"enter\"", "\"edn\", \"enter\"", 10, "edn")]
    [InlineData("\"fade\", \"enter\"", "\"fade\", \"repeat\"", 9, "repeat")]
    [InlineData("\"name\": \"Test\",", "", 1, "name")]
    [InlineData("\"links\": [", "\"links\": {", 9, "")]
    public void AFaultIsNamedWithItsFileAndLine(string right, string wrong, int line, string named)
    {
        // The piece has to occur in the sample exactly as written; otherwise nothing is replaced,
        // the graph loads and no exception comes.
        File.WriteAllText(_path, Graph.Replace(right, wrong));
        var error = Assert.Throws<ContentException>(() => GraphReader.Load(_path));
        Assert.StartsWith($"{Path.GetFileName(_path)}:{line}: ", error.Message);
        Assert.Contains(named, error.Message);
    }

    [Fact]
    public void AWayOutThatLeadsNowhereIsAFault()
    {
        // The first link keeps its comma, which the reader has to accept for the open exit to be
        // the only fault.
        File.WriteAllText(_path, Graph.Replace("""["fade", "exit", "end", "enter"]""", ""));
        Assert.Contains("exit", Assert.Single(Check()).Text);
    }

    [Fact]
    public void AButtonWithoutATextIsAFault()
    {
        const string Popup = """
            "GenericPopup", "fields": { "translationID": "door", "buttons": ["left", "rihgt"], "prefab": "GenericPopup" }
            """;
        // Takes the place of the fade node's kind, name and fields. Each button has an exit of its
        // own, "buttons 0" and "buttons 1", and both are connected so that only the text can be at
        // fault.
        File.WriteAllText(_path, Graph
            .Replace("\"FadeNode\", \"name\": \"Fade out\", \"fields\": { \"fadeMode\": \"FadeOut\", \"duration\": 1.5 }", Popup)
            .Replace("""["fade", "exit", "end", "enter"]""", """["fade", "buttons 0", "end", "enter"], ["fade", "buttons 1", "end", "enter"]"""));
        Assert.Contains("door/rihgt", Assert.Single(Check()).Text);
    }

    private IReadOnlyList<ContentFault> Check()
    {
        var report = new ContentReport(Path.GetDirectoryName(_path)!);
        // The set holds the only text known to the check; a button's key is the popup's
        // translation ID, a slash and the button's name.
        GraphReader.Check(report, Path.GetFileName(_path), new HashSet<string> { "door/left" });
        return report.Faults;
    }
}

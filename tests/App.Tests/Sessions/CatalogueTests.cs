/*
 * Checks what the catalogue and the menu make of units, checkpoints and stagings. Filters run over
 * a small fixed list of units, manifests are read from a folder in the app's own directory, and
 * checkpoint order is tried on graphs built in memory. One test instead reads the graphs of the
 * real content, so a change to a unit can make it fail without any change to the code.
 */
using Mirevo.Engine.Hosting;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Newtonsoft.Json.Linq;

namespace Mirevo.App.Tests.Sessions;

public sealed class CatalogueTests : IDisposable
{
    /// <summary>
    /// Expected results refer to these units by index, so their order matters. The first two set no
    /// type and count as modules.
    /// </summary>
    private static readonly UnitInfo[] _units =
    [
        new() { SeriesID = ["a"], Tags = ["calm"] },
        new() { SeriesID = ["a", "b"], LlmUsage = LLMUsage.Required },
        new() { Type = UnitType.Exercise },
    ];

    private readonly TestApp _app = new();

    public CatalogueTests() => _app.Launch();

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Exclusive drops unit 0, whose only series is “a”, and keeps unit 1, which belongs to “b” as
    /// well. Unit 2 has no series and is found in neither mode.
    /// </summary>
    [Theory]
    [InlineData(ScenarioManifest.FilterMode.Inclusive, new[] { 0, 1 })]
    [InlineData(ScenarioManifest.FilterMode.Exclusive, new[] { 1 })]
    public void UnitsAreFoundByTheirSeries(ScenarioManifest.FilterMode mode, int[] expected) =>
        Assert.Equal(expected.Select(index => _units[index]), ScenarioManifest.GetUnitInfosForSeries(_units, "a", mode));

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 1)]
    public void UnitsThatNeedTheLanguageModelGoWhenItIsSwitchedOff(bool isEnabled, int expected)
    {
        // Of the two modules, only unit 1 requires the language model, so switching it off leaves
        // one.
        Keys.AIEnabled.Set(isEnabled, Layer.Volatile);
        Assert.Equal(expected, ScenarioManifest.GetUnitInfosByType(_units, UnitType.Module, checkLocked: false).Count);
    }

    /// <summary>No pack can be made of such a folder, so nobody could play it.</summary>
    [Theory]
    [InlineData("mine", true)]
    [InlineData("mine (copy)", false)]
    public void AUnitWhoseFolderCannotBeAPackIsLeftOut(string folder, bool isThere)
    {
        string unit = Directory.CreateDirectory(Path.Combine(_app.Folder, "content", "units", folder)).FullName;
        // The file names no ID, so the unit takes that of its folder.
        File.WriteAllText(Path.Combine(unit, "unit.json"), "{}");
        Assert.Equal(isThere ? [folder] : [], ScenarioManifest.Load(Path.Combine(_app.Folder, "content")).Units.Select(static found => found.ID));
    }

    [Fact]
    public void CheckpointsStandOnTheMenuInTheirOrder()
    {
        var scenario = Make("10", "2", "1");
        // The order is numeric: as text, “10” would come before “2”. After the last checkpoint the
        // list starts over, so “10” is followed by “1”.
        Assert.Equal(["1", "2", "10"], scenario.GetOrderedCheckpointNodes(includeNotOnMenu: false).Select(node => node.ID));
        Assert.Equal("1", scenario.GetNextCheckpointInOrderedList("10"));
        Assert.True(scenario.HasCheckpoints(ignoreNonMenuCheckpoints: true));
    }

    [Fact]
    public void ASingleCheckpointIsNothingToChooseFrom()
    {
        var scenario = Make("1");
        Assert.False(scenario.HasCheckpoints(ignoreNonMenuCheckpoints: true));
        // With one checkpoint the list does not lead back to itself, but gives null.
        Assert.Null(scenario.GetNextCheckpointInOrderedList("1"));
    }

    /// <summary>Behind every other checkpoint, a part of the unit is still to come.</summary>
    [Fact]
    public void NobodyCompletesAUnitBeforeItsLastPartIsOver()
    {
        foreach (string file in Directory.GetFiles(ContentFolder.PathOf("units"), "graph.json", SearchOption.AllDirectories))
        {
            foreach (var step in JObject.Parse(File.ReadAllText(file))["nodes"]!.Where(static node => (string?)node["kind"] == "CheckpointNode"))
                Assert.True((float?)step["fields"]!["modulePercentage"] < 100 || (string?)step["fields"]!["id"] == "complete", $"{file}: {step["id"]}");
        }
    }

    /// <summary>
    /// Starting from 90, a relative 20 would make 110 and is held at 100. An absolute 20 replaces
    /// the 90, even though it is lower.
    /// </summary>
    [Theory]
    [InlineData(20, PercentageType.Relative, 100)]
    [InlineData(20, PercentageType.Absolute, 20)]
    public void ACheckpointSaysWhatItWillBring(float percentage, PercentageType type, float expected) => Assert.Equal(
        expected, new CheckpointNode { ModulePercentage = percentage, PercentageType = type }.CalculatePercentageAfterCompletion(90));

    [Fact]
    public void CharactersOfAStagingCanBeRemapped()
    {
        var staging = new Staging { CharacterEntries = ["Ann=Mia=Eve", "Ben"] };
        // The first name is the character and the second its replacement; a third is ignored. An
        // entry without “=” has no replacement.
        Assert.Equal(["Ann", "Ben"], staging.Characters);
        Assert.Equal(("Mia", ""), (staging.CharacterRemap(0), staging.CharacterRemap(1)));
    }

    /// <summary>
    /// Each id also serves as OrderID, and the checkpoints enter the graph in the order given, so a
    /// test can hand them over unsorted.
    /// </summary>
    private static Scenario Make(params string[] checkpoints)
    {
        var graph = new MVNodeGraph("unit");
        foreach (string id in checkpoints)
            graph.Add(id, new CheckpointNode { ID = id, OrderID = id });
        return new Scenario { Graph = new(graph) };
    }
}

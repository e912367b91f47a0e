/*
 * Checks which checkpoints a unit of three parts offers, given what the learner has passed, what
 * the scenario unlocks and what the class may play. The test writes a graph and a scenario, loads
 * them, saves a session with the passed parts, and compares the menu's cards with one line of
 * text.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.Selection;

namespace Mirevo.App.Tests.Selection;

/// <summary>Where a learner may begin a unit of three parts.</summary>
public sealed class CheckpointMenuTests : IDisposable
{
    private const string Open = """, "unlockedCheckpoints": true""";
    /// <summary>
    /// The third part opens only once the second is done. With "12" the second is merely begun, so
    /// the third stays locked; with "123" it is done.
    /// </summary>
    private const string ThirdAfterSecond =
        Open + """, "lockedSettings": [{ "lockedCheckpoint": "3", "unlockCheckpointWhenPassed": ["2"] }]""";

    private readonly UnitApp _app = new("unit");

    public void Dispose() => _app.Dispose();

    /// <param name="passed">The parts that the learner came to; all but the last one are done, and "!" ends the unit.</param>
    /// <param name="allowed">What the learner's class may play.</param>
    /// <param name="expected">What each card offers, and which one is marked.</param>
    [Theory]
    [InlineData("", "", "unit", "> start, locked, locked")]
    [InlineData("12", "", "unit", "start, > start, locked")]
    [InlineData("123", "", "unit", "start, replay, > start")]
    [InlineData("123!", "", "unit", "> replay, replay, replay")]
    [InlineData("1", Open, "unit", "> start, start, start")]
    [InlineData("12", Open, "unit", "start, > start, start")]
    [InlineData("13", Open, "unit", "start, > start, start")]
    [InlineData("12", ThirdAfterSecond, "unit", "start, > start, locked")]
    [InlineData("123", ThirdAfterSecond, "unit", "start, replay, > start")]
    [InlineData("123", Open, "unit(1,3)", "start, > start, disabled")]
    public void TheNextPartIsMarked(string passed, string scenario, string allowed, string expected)
    {
        UserProfileManager.Instance!.UserProfile.UserSessionConfig.SetAvailableContent(allowed);
        string nodes = string.Join(", ", "123".Select(static id =>
            $$"""{ "id": "{{id}}", "kind": "CheckpointNode", "fields": { "id": "{{id}}", "orderID": "{{id}}" } }"""));
        // With two dollar signs, single braces belong to the JSON and double braces are filled in.
        _app.Write("unit/graph.json", $$"""{ "name": "Unit", "nodes": [{{nodes}}], "links": [] }""");
        _app.Write("unit/scenario.json", $$"""{ "graph": "graph"{{scenario}} }""");
        _app.Backend.Finish(UnitApp.Packs.LoadCatalogAsync());
        var unit = _app.Fetch("unit");
        Assert.True(_app.Backend.Finish(UnitApp.Packs.LoadForPlayAsync(unit)).Passed);

        var session = new Session { ScenarioID = "unit" };
        foreach (char id in passed.TrimEnd('!'))
            session.PassCheckpoint($"{id}", 100, completeLastCheckpoint: true, PercentageType.Absolute);
        if (passed.EndsWith('!'))
            session.Complete();
        // The menu is given only the unit, so the session has to reach it through local storage
        // and must be saved first.
        ScenarioManager.SaveSessionToLocalStorage(session);
        var cards = new CheckpointMenu(unit).Describe();
        Assert.Equal(expected, string.Join(", ", cards.Select(static card => (card.IsNext ? "> " : "") + card.Action.Term)));
    }
}

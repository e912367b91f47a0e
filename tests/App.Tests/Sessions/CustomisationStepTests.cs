/*
 * Plays a small unit from start to pause, to check how a customisation is chosen, loaded, checked
 * against the application's version and mapped into the session state. The constructor writes the
 * unit's graph and restarts the application; each test then writes customisation files, presets a
 * selection or adds a backend fault, plays the unit and runs frames until a step, a text or an
 * error appears. The long pause at "wait" keeps the session open, so that its state can be read.
 */
using Mirevo.LocalServices;
using Mirevo.Sessions.Customisations;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Sessions;

/// <summary>A unit that asks which customisation the learner wants, loads it, and then waits.</summary>
public sealed class CustomisationStepTests : IDisposable
{
    private const string Unit = "talk";

    private readonly UnitApp _app = new();

    public CustomisationStepTests()
    {
        _app.WriteUnit(Unit);
        _app.Write($"{Unit}/graph.json", """
            {
                "name": "Unit",
                "nodes": [
                    { "id": "start", "kind": "StartNode" },
                    { "id": "choose", "kind": "GenericStepNode", "fields": { "prefab": "CustomisationsSelection" } },
                    { "id": "load", "kind": "CustomisationLoaderNode" },
                    { "id": "check", "kind": "GenericStepNode", "fields": { "prefab": "CustomisationMinVersionCheck" } },
                    { "id": "map", "kind": "CustomisationsMapperNode", "fields": { "keys": ["topic", "rounds", "isLong"] } },
                    { "id": "wait", "kind": "PauseNode", "fields": { "duration": 1000 } },
                    { "id": "end", "kind": "EndNode" }
                ],
                "links": [
                    ["start", "exit", "choose", "enter"],
                    ["choose", "exit", "load", "enter"],
                    ["load", "exit", "check", "enter"],
                    ["check", "exit", "map", "enter"],
                    ["map", "exit", "wait", "enter"],
                    ["wait", "exit", "end", "enter"]
                ]
            }
            """);
        _app.Restart();
    }

    private static ContentTracker Selection => ContentTracker.Current;

    private static string? State(string key) => UnitApp.Units.CurrentSession!.GetState(key);

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AnAssignedCustomisationIsLoadedAndTheNextUnitSeesNothingOfIt()
    {
        WriteCustomisation("family", """, "topic": "people", "rounds": 4, "isLong": false""");
        // The selection has to be made before the unit is played: the choosing step then passes
        // without a press, which this test never makes.
        Selection.SelectedCustomisationID = "family";
        _app.Play(Unit);
        _app.App.RunUntil(() => UnitApp.CurrentStep == "wait");
        // Session state holds text, so the number 4 arrives as "4" and the boolean as lower-case
        // "false", not as .NET's "False".
        Assert.Equal(["family", "The family", "people", "4", "false"], new[]
        {
            State(StateVars.SELECTED_CUSTOMISATION_ID), State(StateVars.SELECTED_CUSTOMISATION_TITLE),
            State("topic"), State("rounds"), State("isLong"),
        });

        // Leaving has to clear both the loaded values and the selection, or the next unit would
        // start with this unit's customisation.
        UnitApp.Units.LeaveModule();
        Assert.True(CustomisationsStorage.Current.IsEmpty);
        Assert.Null(Selection.SelectedCustomisationID);
    }

    [Fact]
    public void WithoutOneTheLearnerChoosesAndCanLookAgain()
    {
        _app.Play(Unit);
        _app.App.WaitFor("Look again");
        // The file is written only after the empty list is on show, so the press on "Look again"
        // must fetch the list anew to find it.
        WriteCustomisation("family");
        _app.App.Press("Look again");
        _app.App.WaitFor("The family");
        _app.App.Press("Choose");
        _app.App.RunUntil(() => UnitApp.CurrentStep == "wait");
        Assert.Equal("family", State(StateVars.SELECTED_CUSTOMISATION_ID));
    }

    [Fact]
    public void WhoeverFindsNothingToChooseCanLeave()
    {
        _app.Play(Unit);
        _app.App.WaitFor("Leave this unit");
        _app.App.Press("Leave this unit");
        _app.App.RunUntil(() => !StepSequencer.Instance!.InsideContent);
    }

    /// <summary>
    /// Status 426 gives the same code as a customisation that needs a newer application; other
    /// failures of the list, such as 500, have a code of their own.
    /// </summary>
    [Theory]
    [InlineData(426, "E014")]
    [InlineData(500, "E001")]
    public void AListThatCannotBeHadLeadsOutOfTheUnit(int status, string code)
    {
        _app.Backend.Faults.Add(new Fault { Path = "/customisations", Status = status });
        _app.Play(Unit);
        _app.App.RunUntil(() => _app.App.Errors.Count > 0);
        var error = Assert.Single(_app.App.Errors);
        Assert.Contains(code, error.Message);
        error.Pressed(0);
        // No frame runs between the press and this check, so the first button must leave the unit
        // at once.
        Assert.False(StepSequencer.Instance!.InsideContent);
    }

    [Fact]
    public void ACustomisationForANewerApplicationEndsTheUnit()
    {
        WriteCustomisation("future", """, "minimumAppBundleVersion": 1000000""");
        Selection.SelectedCustomisationID = "future";
        _app.Play(Unit);
        _app.App.RunUntil(() => _app.App.Errors.Count > 0);
        Assert.Contains("E014", Assert.Single(_app.App.Errors).Message);
        // The required version is part of the customisation, so it can be checked only after
        // loading. The unit stops there, before the mapper writes anything into the session.
        Assert.Equal("check", UnitApp.CurrentStep);
    }

    /// <summary>
    /// The values are pasted in right after the texts object, so they must begin with a comma or be
    /// empty. With two dollar signs, only double braces insert a value and single ones are plain
    /// JSON.
    /// </summary>
    private void WriteCustomisation(string id, string values = "") => _app.Write(
        $"../customisations/{id}.json",
        $$"""{ "content": "{{Unit}}", "texts": { "en": { "title": "The {{id}}", "template": "t", "description": "d" } }{{values}} }""");
}

/*
 * Plays the unit "host", which runs the unit "talk" inside itself, and checks that the inner unit
 * cannot change the progress or the session of the outer one. The constructor writes the host,
 * with a checkpoint before the exercise and a long pause behind it, and restarts the application
 * so that it starts with these files. Some tests replace the graph of "talk" and restart once
 * more. Arriving at "after" shows that the exercise has ended and control is back in the host.
 */
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Sessions;

/// <summary>A unit that plays another one as a part of itself.</summary>
public sealed class ExerciseTests : IDisposable
{
    /// <summary>
    /// The first test relies on the "talk" that this helper provides: two waiting steps with a
    /// checkpoint between them, and a text of its own for "hello".
    /// </summary>
    private readonly UnitApp _app = new("talk");

    public ExerciseTests()
    {
        _app.WriteUnit("host");
        _app.Write("host/terms/en.json", """{ "hello": "Hello from the host" }""");
        _app.Write("host/graph.json", """
            {
                "name": "Host",
                "nodes": [
                    { "id": "start", "kind": "StartNode" },
                    { "id": "checkpoint", "kind": "CheckpointNode", "fields": { "id": "begin", "modulePercentage": 50, "orderID": "1" } },
                    { "id": "exercise", "kind": "ExerciseNode", "fields": { "moduleID": "talk" } },
                    { "id": "after", "kind": "PauseNode", "fields": { "duration": 1000 } },
                    { "id": "over", "kind": "EndNode" }
                ],
                "links": [
                    ["start", "exit", "checkpoint", "enter"],
                    ["checkpoint", "exit", "exercise", "enter"],
                    ["exercise", "exit", "after", "enter"],
                    ["after", "exit", "over", "enter"]
                ]
            }
            """);
        _app.Restart();
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AnExerciseHasItsOwnTextsAndLeavesTheProgressAlone()
    {
        var session = _app.Play("host");
        _app.App.RunUntil(static () => UnitApp.CurrentStep == "first wait");
        // Both units have a text for "hello". The exercise's own text wins while it runs, and the
        // host's must be back once it is over.
        Assert.Equal("Hello", Localisation.GetText("hello"));
        Leave();
        Assert.Equal("second wait", UnitApp.CurrentStep); // Behind a checkpoint that would complete the unit.
        Leave();
        Assert.Equal("after", UnitApp.CurrentStep);
        Assert.Equal("Hello from the host", Localisation.GetText("hello"));
        // Only the host's checkpoint is listed, although the exercise passed one of its own on the
        // way to its second wait.
        Assert.Equal(["begin"], session.PassedCheckpoints.Select(static passed => passed.ID));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheEndOfAUnitIsReportedOnlyWhereDataMayBeCollected(bool mayCollect)
    {
        _app.Write("talk/graph.json", """
            {
                "name": "Talk",
                "nodes": [
                    { "id": "start", "kind": "StartNode" },
                    { "id": "summary", "kind": "GenericStepNode", "fields": { "prefab": "CompleteScenario" } },
                    { "id": "after", "kind": "PauseNode", "fields": { "duration": 1000 } }
                ],
                "links": [["start", "exit", "summary", "enter"], ["summary", "exit", "after", "enter"]]
            }
            """);
        _app.Restart();
        // Permission is set after the restart and before the unit is played, so it is in force
        // when the summary step would report the end.
        Keys.LearnerDataCollectionAllowed.Set(mayCollect);
        _app.Play("talk");
        _app.App.RunUntil(static () => UnitApp.CurrentStep == "after");
        Assert.Equal(mayCollect, _app.Reporter.Told.Contains("complete talk"));
    }

    /// <summary>
    /// The inner graph holds the steps that would normally finish a unit: completing the
    /// checkpoint, the summary, stopping the session and a last node. As an exercise, it must
    /// merely hand control back to the host.
    /// </summary>
    [Fact]
    public void AUnitThatEndsAsAnExerciseLeavesTheUnitAroundItOpen()
    {
        _app.Write("talk/graph.json", """
            {
                "name": "Talk",
                "nodes": [
                    { "id": "start", "kind": "StartNode" },
                    { "id": "checkpoint", "kind": "CompleteCurrentCheckpointNode" },
                    { "id": "summary", "kind": "GenericStepNode", "fields": { "prefab": "CompleteScenario" } },
                    { "id": "stop", "kind": "StopSessionNode" },
                    { "id": "over", "kind": "EndNode", "fields": { "lastNodeInModule": true } }
                ],
                "links": [
                    ["start", "exit", "checkpoint", "enter"],
                    ["checkpoint", "exit", "summary", "enter"],
                    ["summary", "exit", "stop", "enter"],
                    ["stop", "exit", "over", "enter"]
                ]
            }
            """);
        _app.Restart();
        var session = _app.Play("host");
        _app.App.RunUntil(static () => UnitApp.CurrentStep == "after");
        Assert.Same(session, UnitApp.Units.CurrentSession);
        Assert.False(session.Completed);
        // The one checkpoint is the host's "begin", still open: the exercise's completing node
        // must not reach out to it.
        Assert.Equal([false], session.PassedCheckpoints.Select(static passed => passed.Complete));
        // The screen must not be left fully faded out. Having no active fade at all also passes,
        // as null is not 1.
        Assert.NotEqual(1, ScreenFade.Active?.Amount);
    }

    /// <summary>
    /// Leaves whichever step is current through its "exit" port, so the tests need not wait for a
    /// pause to run out.
    /// </summary>
    private static void Leave() => StepSequencer.Instance!.CurrentStep!.OnExit("exit");
}

/*
 * Checks a session on its own: its named states, the checkpoints passed, the progress that follows
 * from them, and the JSON it is stored as. The application is there for its clock, which sets
 * start times. The JSON tests pin names and order of the members, since stored sessions have to
 * stay readable.
 */
namespace Mirevo.App.Tests.Sessions;

public sealed class SessionTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly Session _session = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void StatesAreReplacedDeletedAndNullWhenMissing()
    {
        // The pairs are taken in order, so the second "name" replaces the first and keeps its
        // place in the output.
        _session.SetStateFromKeyValuePairs([new("name", "Ann"), new("name", "Ben"), new("mood", "calm")]);
        Assert.Equal("Ben", _session.GetState("name"));
        Assert.Equal("name=Ben\nmood=calm\n", _session.GetStateDebugOutput());

        _session.DeleteState("name");
        Assert.Null(_session.GetState("name"));
    }

    [Fact]
    public void PassingACheckpointAgainOnlyMakesItCurrent()
    {
        _session.PassCheckpoint("intro", 10, completeLastCheckpoint: true, PercentageType.Absolute);
        _session.PassCheckpoint("quiz", 50, completeLastCheckpoint: true, PercentageType.Absolute);
        // The third call finds "intro" in the list and only moves the current checkpoint back. It
        // adds no entry, and "quiz" stays Passed although the call asks to complete the last one.
        _session.PassCheckpoint("intro", 10, completeLastCheckpoint: true, PercentageType.Absolute);

        Assert.Equal(["intro", "quiz"], _session.PassedCheckpoints.Select(passed => passed.ID));
        Assert.Equal("intro", _session.CurrentCheckpointID);
        Assert.Equal(Session.CheckpointProgressState.Complete, _session.GetCheckpointProgressState("intro"));
        Assert.Equal(Session.CheckpointProgressState.Passed, _session.GetCheckpointProgressState("quiz"));
        Assert.Equal(Session.CheckpointProgressState.NotPassed, _session.GetCheckpointProgressState("end"));
    }

    /// <summary>
    /// An absolute value sets the progress and a relative one adds to it. R10 A50 goes 10, 50; A50
    /// R10 goes 50, 60. An absolute value below the progress changes nothing: A50 A20 stays at 50.
    /// </summary>
    [Theory]
    [InlineData("R10 A50", 50)]
    [InlineData("A50 R10", 60)]
    [InlineData("A50 A20", 50)]
    [InlineData("", 0)]
    public void ProgressFollowsTheOrderOfCompletedCheckpoints(string passed, float expected)
    {
        foreach (string one in passed.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var type = one[0] == 'R' ? PercentageType.Relative : PercentageType.Absolute;
            _session.PassCheckpoint(one, float.Parse(one[1..]), completeLastCheckpoint: true, type);
        }
        // Passing a checkpoint completes the one before it, so the last one would not count
        // without this call.
        _session.CompleteLastCheckpoint();
        Assert.Equal(expected, _session.PercentageComplete());
    }

    [Fact]
    public void AStoredSessionKeepsItsMembersAndTheirNames()
    {
        _session.ScenarioID = "first_talk";
        _session.StartDateTime = _app.World.Clock.UtcNow.ToLocalTime();
        _session.SetState("name", "Ann");
        _session.PassCheckpoint("intro", 33.5f, completeLastCheckpoint: true, PercentageType.Relative);
        _app.RunFrame(125);

        string json = Session.ToJson(_session);
        // The beginning is compared literally: a renamed or moved member would show here, before
        // it makes stored sessions unreadable. Missing values are written as null and not left
        // out.
        Assert.StartsWith("""{"ID":null,"skipped":false,"scenarioID":"first_talk","unitID":null,""", json);
        Assert.Contains("""
            "passedCheckpoints":[{"id":"intro","modulePercentage":33.5,"complete":false,"timePassed":0.0,"percentageType":1}]
            """, json);
        Assert.Contains("""
            "state":{"name":"Ann"},"version":1,"LastPassedCheckpoint":"intro","CurrentCheckpointID":"intro","Duration":5.0}
            """, json);

        var read = Session.FromJson(json);
        Assert.Equal("Ann", read.GetState("name"));
        Assert.Equal(_session.StartDateTime, read.StartDateTime);
        // Reading and writing again must give the same text, so no member may be lost or changed
        // on the way.
        Assert.Equal(json, Session.ToJson(read));
    }

    [Fact]
    public void ASessionWithoutAVersionIsOfTheFirstOne()
    {
        // The text has what readers must put up with: no version, an unknown member, null for the
        // list of checkpoints and null as a state. A missing version counts as 1 and the missing
        // list as no progress.
        var read = Session.FromJson("""{"scenarioID":"a","Duration":12,"unknown":[1],"passedCheckpoints":null,"state":{"mood":null},"completeDateTime":"0001-01-01T00:00:00"}""");
        Assert.Equal(1, read.Version);
        Assert.Equal("a", read.ScenarioID);
        Assert.Equal(0, read.PercentageComplete());
        Assert.Equal("mood=\n", read.GetStateDebugOutput());
    }
}

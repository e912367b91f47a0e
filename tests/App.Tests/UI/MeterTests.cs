/*
 * Lets time pass in the test application and compares where two meters have come to: a gauge moved
 * by script commands, and a progress bar that starts once its popup is shown. Both are read after
 * a set time, so the checks depend on how long their movements take.
 */
using Mirevo.Popups;
using Mirevo.Sessions.Steps;
using Mirevo.UI;
using Mirevo.UI.Meters;

namespace Mirevo.App.Tests.UI;

public sealed class MeterTests : IDisposable
{
    private readonly PopupApp _popups = new();

    public void Dispose() => _popups.Dispose();

    [Fact]
    public void ScriptsMoveTheNeedleFromWhereverItIs()
    {
        var gauge = new SceneObject("Pace", _popups.Screen.Object).Add<SpeechRateGaugeUI>();
        (string Command, float Seconds, float Expected)[] cases =
            [("130", 1.1f, 0.5f), ("200", 0.5f, 0.75f), ("130", 1.1f, 0.5f), ("fast", 1.1f, 0.5f), ("270", 1.1f, 1.5f), ("RESET", 1.1f, 0)];
        // The cases build on each other, as the needle starts where the last one left it. "200" is
        // read after half a second, on its way at 0.75, and "fast" is no number and leaves the
        // needle at 0.5.
        foreach (var (command, seconds, expected) in cases)
        {
            ScriptTarget.Find("Pace")!.SetCommand(command);
            _popups.App.Run(seconds);
            Assert.Equal(expected, gauge.Needle, 0.02f);
        }
    }

    /// <param name="last">The checkpoint that the learner passed last.</param>
    [Theory]
    [InlineData("", "111", 0)]
    [InlineData("1", "100", 0)]
    [InlineData("3", "111", 2)]
    public void TheRingMovesOnOnceTheBarIsSeen(string last, string reached, int goal)
    {
        var session = new Session();
        if (last.Length > 0)
            session.PassCheckpoint(last, 0, completeLastCheckpoint: true, PercentageType.Absolute);
        var popup = _popups.Screen.AddChild<PopupUI>();
        var bar = new SceneObject("Bar", popup.Object).Add(new MiniProgressBarUI
        {
            Checkpoints = [.. "123".Select(static id => new CheckpointNode { ID = $"{id}" })],
            Session = session,
        });
        popup.Show();
        // Long enough for fades to end: a point at half opacity would put "0.5" into the string
        // below instead of a 0 or 1.
        _popups.App.Run(3);
        Assert.Equal(goal, bar.CurrentCheckpointIndex);
        var points = bar.Object.FindAllInChildren<Group>().Where(static group => group.Object.Parent!.Name == "Point").Select(static group => group.Opacity);
        Assert.Equal(reached, string.Concat(points));
    }
}

/*
 * Checks how a ChecklistUI reveals its lines one by one and marks them with a tick or a cross. The
 * reveal is a routine that is followed by the opacity of the lines, with the scaled clock stopped.
 */
using Mirevo.UI.Lists;

namespace Mirevo.App.Tests.UI.Lists;

public sealed class ChecklistTests : IDisposable
{
    private readonly PopupApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void LinesComeOneAfterTheOtherAlsoInAHardPause()
    {
        // Run counts unscaled time, so frames still pass; a reveal on scaled time would never get
        // on.
        _app.App.World.Clock.TimeScale = 0;
        var list = _app.Screen.AddChild<ChecklistUI>();
        for (int i = 0; i < 3; i++)
            list.AddItem("You named an example", ticked: i > 0);
        var reveal = list.StartRoutine(list.ShowCR());

        _app.App.Run(0.3);
        Assert.Equal([true, true, false], Lines().Select(static line => line.Opacity > 0));
        _app.App.Run(0.35);
        Assert.True(reveal.IsDone);
        // The routine is done before the last line has faded in completely, hence the extra
        // second.
        _app.App.Run(1);
        Assert.All(Lines(), static line => Assert.Equal(1, line.Opacity));

        IEnumerable<Group> Lines() => list.Object.Children.Select(static line => line.Get<Group>());
    }

    [Fact]
    public void ALineShowsATickOrACross()
    {
        var list = _app.Screen.AddChild<ChecklistUI>();
        var line = list.AddItem("You left out the result", ticked: false);
        Assert.Equal((false, true), Marks());
        list.PopulateItem(line, "You named the result", ticked: true);
        Assert.Equal((true, false), Marks());
        Assert.Equal("You named the result", line.FindInChildren<Text>()!.Value);
        // One line exists, so place 1 is past the end and gives null.
        Assert.Null(list.GetItem(1));

        (bool Tick, bool Cross) Marks() => (line.GetChild("Tick").ActiveSelf, line.GetChild("Cross").ActiveSelf);
    }
}

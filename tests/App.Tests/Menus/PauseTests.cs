/*
 * Checks that time stops and goes on again as PauseHold components come and go, and what pausable
 * components hear of it. Hold puts a hold on a new object, IsMoving runs a frame and reads the
 * clock, and Receiver writes down in order what it is told. A Soft hold alone lets time go on; a
 * Hard one stops it and counts as soft, too, so one Hard hold is heard as both.
 */
using static Mirevo.Core.PauseHold;

namespace Mirevo.App.Tests.Menus;

public sealed class PauseTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly Receiver _receiver = new SceneObject("Receiver").Add<Receiver>();

    private bool IsMoving
    {
        // Each reading moves the app on by a frame. In a tuple it has to stand before the flags,
        // so that they are read after that frame.
        get
        {
            _app.RunFrame();
            return _app.World.Clock.Delta > 0;
        }
    }

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData("switched off")]
    [InlineData("destroyed")]
    [InlineData("out of sight")]
    [InlineData("thrown away")]
    [InlineData("left behind")]
    public void APauseEndsWithWhoeverHasItOnWhicheverWayTheyGo(string how)
    {
        var place = new SceneObject("Step");
        // The hold sits on a child of the step, so the cases that only touch the step must reach
        // it through its parent.
        var hold = Hold(Kinds.Hard, place);
        Assert.False(IsMoving);
        switch (how)
        {
            case "switched off":
                hold.Enabled = false;
                break;
            case "destroyed":
                hold.DestroyNow();
                break;
            case "out of sight":
                place.ActiveSelf = false;
                break;
            case "thrown away":
                place.Destroy();
                break;
            case "left behind":
                _app.World.Scenes.ReloadFirst();
                break;
        }
        _app.RunFrame();
        Assert.Equal((true, false, false), (IsMoving, AppSettings.SoftPaused, AppSettings.HardPaused));
    }

    [Fact]
    public void NobodyEndsThePauseOfAnotherAndEachIsToldOnce()
    {
        var panel = Hold(Kinds.Soft);
        Assert.True(IsMoving);
        // The flag is false while the panel is open, yet the two Hard holds made next still stop
        // time: it does not bind a hold.
        Assert.False(AppSettings.HardPauseAllowed);
        var first = Hold(Kinds.Hard);
        var second = Hold(Kinds.Hard);
        panel.DestroyNow();
        first.DestroyNow();
        Assert.False(IsMoving);
        // The second Hard hold still counts as soft here, so this panel adds no new "soft True" to
        // the list.
        panel = Hold(Kinds.Soft);
        second.DestroyNow();
        Assert.Equal((true, true), (IsMoving, AppSettings.SoftPaused));
        panel.DestroyNow();
        Assert.Equal(["soft True", "hard True", "hard False", "soft False"], _receiver.Heard);
    }

    [Fact]
    public void WhileTheLearnerHasTheWordAPanelHoldsTimeToo()
    {
        var turn = Hold(Kinds.Turn);
        Assert.True(IsMoving);
        Assert.Empty(_receiver.Heard);
        // Neither Turn nor Soft stops time alone, but both together do, and this is heard as a
        // hard pause. Ending the turn leaves a soft one.
        var panel = Hold(Kinds.Soft);
        Assert.False(IsMoving);
        turn.DestroyNow();
        Assert.True(IsMoving);
        panel.DestroyNow();
        Assert.Equal(["soft True", "hard True", "hard False", "soft False"], _receiver.Heard);
    }

    [Fact]
    public void WhoFailsToPauseKeepsNobodyFromIt()
    {
        var second = new SceneObject("Second").Add<Receiver>();
        // The receiver throws on purpose, and the test has to go on after that to see the second
        // one told.
        _app.World.StopsOnErrors = false;
        _receiver.Fails = true;
        Hold(Kinds.Hard).DestroyNow();
        Assert.Equal(["soft True", "hard True", "hard False", "soft False"], second.Heard);
        Assert.Contains(MVLogger.GetAllLogs(), static entry => entry.Message.StartsWith("Error setting pause state: "));
    }

    private static PauseHold Hold(Kinds kind, SceneObject? place = null) => new SceneObject("Panel", place).Add(new PauseHold { Kind = kind });

    private sealed class Receiver : Component, IPausable
    {
        public List<string> Heard { get; } = [];

        public bool Fails { get; set; }

        public void OnSoftPauseStateChange(bool state) => Heard.Add($"soft {state}");

        public void OnHardPauseStateChange(bool state)
        {
            if (Fails)
                throw new InvalidOperationException("Not now");
            Heard.Add($"hard {state}");
        }
    }
}

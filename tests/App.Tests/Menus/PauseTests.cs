using Mirevo.Menus;

namespace Mirevo.App.Tests.Menus;

public sealed class PauseTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly Receiver _receiver = new SceneObject("Receiver").Add<Receiver>();
    private readonly ScriptTarget _captions = new SceneObject("CaptionsUI").Add<ScriptTarget>();

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AHardPauseHoldsTimeAndHidesCaptionsThatShow(bool showsCaptions)
    {
        _captions.Object.ActiveSelf = showsCaptions;
        Assert.True(MenuActions.SetHardPauseState(true));
        Assert.False(MenuActions.SetHardPauseState(true));
        _app.RunFrame();
        Assert.Equal(0, _app.World.Clock.Delta);
        Assert.False(_captions.Object.ActiveSelf);

        ScriptTarget.Rescan(); // The room changes meanwhile.
        AppSettings.SoftPaused = true;
        Assert.True(MenuActions.SetHardPauseState(false));
        _app.RunFrame();
        Assert.True(_app.World.Clock.Delta > 0);
        Assert.Equal(showsCaptions, _captions.Object.ActiveSelf);
        Assert.Equal(showsCaptions, ScriptTarget.Find("CaptionsUI") == _captions);
        Assert.False(AppSettings.SoftPaused);
        Assert.Equal(["hard True", "hard False"], _receiver.Heard);
    }

    [Fact]
    public void ASoftPauseIsToldOnceAndTimeGoesOn()
    {
        MenuActions.SetSoftPauseState(true);
        MenuActions.SetSoftPauseState(true);
        _app.RunFrame();
        Assert.True(_app.World.Clock.Delta > 0);
        Assert.False(AppSettings.HardPauseAllowed);
        MenuActions.SetSoftPauseState(false);
        Assert.Equal(["soft True", "soft False"], _receiver.Heard);
    }

    [Fact]
    public void APauseThatFailsStopsNoTimeAndTheNextRequestEndsItForAllWhoHeard()
    {
        var second = new SceneObject("Second").Add<Receiver>();
        _app.World.StopsOnErrors = false;
        _receiver.Fails = true;
        Assert.False(MenuActions.SetHardPauseState(true));
        _app.RunFrame();
        Assert.True(_app.World.Clock.Delta > 0);
        Assert.Equal(["hard True"], second.Heard);
        Assert.Contains(MVLogger.GetAllLogs(), static entry => entry.Message.StartsWith("Error setting hard pause state: "));

        _receiver.Fails = false;
        Assert.True(AppSettings.HardPaused);
        Assert.True(MenuActions.SetHardPauseState(false));
        Assert.Equal(["hard True", "hard False"], second.Heard);
    }

    [Fact]
    public void APanelThatClosesAfterAHardPauseLetsTheStepsBelowGoOn()
    {
        MenuActions.SetSoftPauseState(true);
        MenuActions.SetHardPauseState(true);
        MenuActions.SetHardPauseState(false);
        MenuActions.SetSoftPauseState(false);
        Assert.Equal(["soft True", "hard True", "hard False", "soft False"], _receiver.Heard);
    }

    [Fact]
    public void ASoftPauseLeavesTheLearnersOwnBodyAloneAndAHardOneHidesIt()
    {
        var body = new SceneObject("Receiver");
        var hand = new SceneObject("Hand", body).Add<Receiver>();
        var learner = new SceneObject("Managers").Add(new Learner { Embodied = body });
        MenuActions.SetSoftPauseState(true);
        MenuActions.SetSoftPauseState(false);
        Assert.Equal(["soft True", "soft False"], _receiver.Heard); // It has the same name, but is somebody else.
        Assert.Empty(hand.Heard);
        MenuActions.SetHardPauseState(true, showGhostHands: false);
        Assert.Equal((true, false), learner.Heard);
        Assert.Equal(["hard True"], hand.Heard);
    }

    private sealed class Learner : Component, ILearnerBody
    {
        public SceneObject? Embodied { get; init; }

        public (bool IsPaused, bool ShowsHands) Heard { get; private set; }

        public void OnHardPauseStateChange(bool state, bool showsHands) => Heard = (state, showsHands);
    }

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

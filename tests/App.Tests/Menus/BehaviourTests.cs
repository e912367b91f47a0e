/*
 * Tries small components of the menus one by one, on a canvas over a unit that is playing. Most
 * tests add the component to a scene object, let time pass with App.Run or switch the object off
 * and on with Reopen, and then look at what it changed. Run counts in the same seconds as the
 * components' delays, so the times in the tests lie on purpose between two changes.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.Menus.Behaviours;
using Mirevo.Menus.Hub;
using SkiaSharp;

namespace Mirevo.App.Tests.Menus;

public sealed class BehaviourTests : IDisposable
{
    private readonly UnitApp _app = new("good");
    private readonly Canvas _screen;

    public BehaviourTests()
    {
        _app.Play("good");
        _screen = new SceneObject("Screen").Add<Canvas>();
    }

    private TestApp App => _app.App;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AButtonThatWasPressedRestsTheNextTimeForAsLongAsItsSessionLasts()
    {
        var button = _screen.AddButton("Once", static () => { });
        var memory = button.Object.Add(new ChangeButtonStateIfPreviouslyPressed { ButtonPersistanceId = "once" });
        button.Clicked.Raise();
        // The press alone changes nothing yet; the button only rests once its object becomes
        // active again.
        Assert.True(button.IsInteractable);
        Reopen(button.Object);
        Assert.False(button.IsInteractable);
        memory.ClearVisitedState();
        Reopen(button.Object);
        Assert.True(button.IsInteractable);
    }

    [Fact]
    public void ControllersAreShownInTurn()
    {
        using var surface = SKSurface.Create(new SKImageInfo(1, 1));
        // The pictures are all alike, a single pixel, and are told apart by reference only.
        SKImage[] pictures = [surface.Snapshot(), surface.Snapshot(), surface.Snapshot()];
        var image = _screen.AddChild<Picture>();
        image.Object.Add(new ControllerAnimation { Image = image, Pictures = pictures });
        foreach (int expected in new[] { 0, 1, 2, 0 })
        {
            // A round takes 0.75 seconds, so the checks fall at 0.3, 1.05, 1.8 and 2.55 seconds,
            // each well inside the turn of one picture. The fourth shows that the first comes
            // again.
            App.Run(0.3);
            Assert.Same(pictures[expected], image.Image);
            App.Run(0.45);
        }
    }

    [Fact]
    public void SomethingShowsAWhileLater()
    {
        var target = new SceneObject("Target");
        new SceneObject("Delay").Add(new DelayedActivation { Target = target, Delay = 2 });
        // Half a second before the delay of 2 is over; the next run ends half a second after it.
        App.Run(1.5);
        Assert.False(target.ActiveSelf);
        App.Run(1);
        Assert.True(target.ActiveSelf);
    }

    [Fact]
    public void ALabelSpeaksTheLearnersLanguageWhenItsPanelOpensAgain()
    {
        var text = _screen.AddText("");
        text.Object.Add(new LocaliseTextLabel { LocalisationID = "settings/apply" });
        Assert.Equal("Apply", text.Value);
        Localisation.SetLanguage("fr");
        Reopen(text.Object);
        Assert.Equal("Appliquer", text.Value);
    }

    /// <summary>Whichever way the learner closes it.</summary>
    [Fact]
    public void ClosingAPanelTriggersWhatWaitsForThat()
    {
        int times = 0;
        var waiting = new SceneObject("Waiting");
        waiting.Add(new OnCloseApplicationUITrigger { Trigger = () => times++ });
        Close(() => App.Press("Stay"));
        Close(ApplicationUI.Instance!.CloseCurrentlyOpenPanel);
        Assert.Equal(2, times);
        // No panel is open any more, yet the call still triggers, so the count goes from 2 to 3.
        ApplicationUI.Instance.CloseCurrentlyOpenPanel();
        Assert.Equal(3, times);
        // An inactive object no longer waits, so the count stays at 3.
        waiting.ActiveSelf = false;
        ApplicationUI.Instance.CloseCurrentlyOpenPanel();
        Assert.Equal(3, times);

        void Close(Action close)
        {
            ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.LeaveModule);
            App.Run(1);
            close();
            App.Run(1);
        }
    }

    /// <summary>
    /// Becoming active again is what makes these components look anew at memory or language.
    /// </summary>
    private static void Reopen(SceneObject item)
    {
        item.ActiveSelf = false;
        item.ActiveSelf = true;
    }
}

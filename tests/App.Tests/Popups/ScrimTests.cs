/*
 * Checks the dim layer behind popups: it holds from one popup to the next and goes when no panel
 * shows. The scrim is found while fully opaque, and the same object is then watched through the
 * later steps.
 */
using Mirevo.Popups;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.App.Tests.Popups;

public sealed class ScrimTests : IDisposable
{
    private readonly PopupStep _step = new();

    public void Dispose() => _step.Dispose();

    [Fact]
    public void TheRoomStaysDimFromOnePopupToTheNext()
    {
        _step.Enter(new GenericPopup { Prefab = new GenericPopupTemplate(), Buttons = ["again"] });
        var scrim = _step.App.World.Scenes.FindAll<Group>()
            .Single(static group => group is { Object.Name: "Scrim", Opacity: 1 });
        _step.Click("again");
        _step.App.RunUntil(() => _step.CurrentStep != "popup");
        // A tenth of a second is too short to hide a dip, so a scrim that faded out and in again
        // would be caught below full opacity.
        _step.Return(seconds: 0.1f);
        Assert.Equal(1, scrim.Opacity);

        _step.App.Run(1);
        _step.Click("again");
        _step.App.Run(2);
        Assert.Equal(0, scrim.Opacity);
    }

    [Fact]
    public void PicturesWithoutPanelsHaveNoVeilEither()
    {
        AppSettings.AppIsLaunching = true;
        _step.App.World.Scenes.Find<DialogStage>()!.DimsAtLaunch = true;
        _step.Enter(new GenericPopup { Prefab = new GenericPopupTemplate(), Buttons = ["again"] });
        var scrim = _step.App.World.Scenes.FindAll<Group>().Single(static group => group is { Object.Name: "Scrim", Opacity: 1 });
        // Hiding the interface must clear the veil even though DimsAtLaunch is set.
        StepSequencer.Instance!.HideUI();
        _step.App.Run(1);
        Assert.Equal(0, scrim.Opacity);
    }
}

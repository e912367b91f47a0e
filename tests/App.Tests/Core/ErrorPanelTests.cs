using Mirevo.Core.Errors;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.App.Tests.Core;

public sealed class ErrorPanelTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TimeStandsStillUntilTheLearnerHasAnswered()
    {
        int answer = -1;
        new ErrorPanel(_app.World).Show(
            new ErrorPopup("Title", "Message", ["Leave", "Try again"], HardPause: true, pressed => answer = pressed));
        _app.RunFrame();
        Assert.Equal(0, _app.World.Clock.Delta);

        _app.World.Scenes.FindAll<Button>().Single(static button => button.Label.Value == "Try again").Clicked.Raise();
        _app.RunFrame();
        Assert.Equal(1, answer);
        Assert.Empty(_app.World.Scenes.FindAll<Button>());
        Assert.True(_app.World.Clock.Delta > 0);
    }
}

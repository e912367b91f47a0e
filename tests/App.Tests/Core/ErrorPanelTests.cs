/*
 * Checks that an error popup with HardPause holds world time and sound until one of its buttons is
 * pressed, and that both go on afterwards.
 */
using Mirevo.Core.Errors;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.App.Tests.Core;

public sealed class ErrorPanelTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TimeAndSoundStandStillUntilTheLearnerHasAnswered()
    {
        int answer = -1;
        var voice = new SceneObject("Voice").Add<AudioSource>();
        // 16000 samples at a rate of 16000 last one second, so the two-second run below would
        // outlast the clip if it were not held.
        voice.Clip = AudioClip.Silent("voice", length: 16000, channels: 1, rate: 16000);
        voice.Play();
        new ErrorPanel(_app.World).Show(
            new ErrorPopup("Title", "Message", ["Leave", "Try again"], HardPause: true, pressed => answer = pressed));
        _app.RunFrame();
        Assert.Equal(0, _app.World.Clock.Delta);
        _app.Run(2);
        Assert.True(voice.IsPlaying);

        _app.World.Scenes.FindAll<Button>().Single(static button => button.Label.Value == "Try again").Clicked.Raise();
        _app.RunFrame();
        // The callback gets the button's place in the list, counted from 0.
        Assert.Equal(1, answer);
        Assert.Empty(_app.World.Scenes.FindAll<Button>());
        Assert.True(_app.World.Clock.Delta > 0);
        _app.Run(1.1);
        Assert.False(voice.IsPlaying);
    }
}

/*
 * Checks ScreenFade, whose Amount goes from 0 for a clear view to 1 for a covered one while
 * SetVolume gets decibels. The tests catch the volume in a field and run the world for set times
 * to see where a fade stands.
 */
namespace Mirevo.App.Tests.Core;

public sealed class ScreenFadeTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly List<string> _done = [];
    private float _volume;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TheViewClearsWhileTheSoundComes()
    {
        var fade = new SceneObject("View").Add(new ScreenFade { SetVolume = decibels => _volume = decibels });
        Assert.Equal(1, fade.Amount);
        _app.RunFrame();
        // After one frame the sound is still faint; it reaches 0 decibels together with the clear
        // view.
        Assert.InRange(_volume, -80, -29);
        _app.Run(2.1);
        Assert.Equal(0, fade.Amount);
        Assert.Equal(0, _volume);
        Assert.False(fade.Fading);
    }

    [Fact]
    public void TheNewestFadeOwnsTheScreenAndOlderOnesStillCallBack()
    {
        var fade = Clear();
        fade.FadeOut(1, () => _done.Add("out"));
        _app.Run(0.5);
        // The newer fade takes over the screen after 0.5 seconds. The older one no longer moves
        // Amount, but its callback still comes when its full second is over.
        fade.FadeIn(0.2f, () => _done.Add("in"));
        _app.Run(0.3);
        Assert.Equal(["in"], _done);
        Assert.Equal(0, fade.Amount);

        _app.Run(0.5);
        Assert.Equal(["in", "out"], _done);
        Assert.Equal(0, fade.Amount);
        Assert.False(fade.Fading);
    }

    [Fact]
    public void OnlyFadesOfThePauseMenuRunWhileTimeStandsStill()
    {
        var fade = Clear();
        // FadeOut follows the scaled clock and so stands still, while FadeOut_PF goes on.
        _app.World.Clock.TimeScale = 0;
        fade.FadeOut();
        _app.Run(1);
        Assert.Equal(0, fade.Amount);
        fade.FadeOut_PF();
        _app.Run(1);
        Assert.Equal(1, fade.Amount);
    }

    [Fact]
    public void SilentFadesLeaveTheVolumeAlone()
    {
        var fade = Clear();
        fade.FadeOut(0.5f, affectAudio: false);
        _app.Run(1);
        Assert.Equal(0, _volume);
    }

    /// <summary>
    /// Gives a view that is already clear, with one frame run so that it has started.
    /// </summary>
    private ScreenFade Clear()
    {
        var fade = new SceneObject("View").Add(new ScreenFade
        {
            FadeOnStart = false,
            SetVolume = decibels => _volume = decibels,
        });
        _app.RunFrame();
        return fade;
    }
}

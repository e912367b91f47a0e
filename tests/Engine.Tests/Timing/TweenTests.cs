/*
 * Checks when tweens write their value, in which order, and what ends them. The tweens are started
 * without being kept and write into _value, while _test.Frame moves the time on. _value starts at
 * -1, which lies outside the ranges used here and so shows that nothing has been written.
 */
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;

namespace Mirevo.Engine.Tests.Timing;

public sealed class TweenTests : IDisposable
{
    private readonly TestWorld _test = new();
    private float _value = -1;

    public void Dispose() => _test.Dispose();

    [Fact]
    public void EasesOutQuadraticallyAfterItsDelayAndCallsBackOnce()
    {
        int done = 0;
        Tween.Float(0, 10, 1, value => _value = value).Delay(1).Then(() => done++);

        _test.Frame(0.5);
        // During the delay not even the starting value 0 is written.
        Assert.Equal(-1, _value);
        _test.Frame(1);
        // After 1.5 s, of which 1 s was delay, the tween is half way: 1 - 0.5 * 0.5 = 0.75, and so
        // 7.5 of 10. No easing was named, so this is the default.
        Assert.Equal(7.5f, _value, 1e-3f);
        _test.Frame(1);
        // The tween ended in the frame before; this one shows that Then isn't called again.
        _test.Frame(1);
        Assert.Equal(10, _value);
        Assert.Equal(1, done);
    }

    [Fact]
    public void OfTwoOnOneValueTheNewerWritesLast()
    {
        Tween.Float(0, 1, 1, value => _value = value).Ease(Ease.Linear);
        Tween.Float(5, 6, 0.4f, value => _value = value).Ease(Ease.Linear);

        _test.Frame(0.2);
        // The older tween stands at 0.2 and the newer at 5 + 0.2 / 0.4 = 5.5, which wins as the
        // later write.
        Assert.Equal(5.5f, _value, 1e-3f);
        _test.Frame(0.4);
        // The newer tween ended at 0.6 s, so at 0.7 s the older one is alone and its value shows
        // again.
        _test.Frame(0.1);
        Assert.Equal(0.7f, _value, 1e-3f);
    }

    [Fact]
    public void EndsByItsTarget()
    {
        var panel = new SceneObject("Panel");
        Tween.Float(0, 1, 1, value => _value = value).For(panel);
        _test.World.Tweens.Finish(panel);
        // Finish writes the end value at once, without a frame.
        Assert.Equal(1, _value);

        Tween.Float(0, 5, 1, value => _value = value).For(panel);
        // Destroying the target drops its tween instead of finishing it: _value stays 1 and never
        // becomes 5.
        panel.DestroyNow();
        _test.Frame();
        Assert.Equal(1, _value);
    }

    [Fact]
    public void InterfaceTweensRunWhileGameTimeStandsStill()
    {
        float game = 0;
        _test.World.Clock.TimeScale = 0;
        Tween.Float(0, 1, 1, value => game = value);
        Tween.Float(0, 1, 1, value => _value = value).Unscaled();

        _test.Frame(2);

        Assert.Equal(0, game);
        Assert.Equal(1, _value);
    }

    [Fact]
    public void EveryEasingBeginsAt0AndEndsAt1()
    {
        // The values come from the enum itself, so an easing added later is tested without a
        // change here.
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.Apply(0), 1e-3f);
            Assert.Equal(1, ease.Apply(1), 1e-3f);
        }
    }
}

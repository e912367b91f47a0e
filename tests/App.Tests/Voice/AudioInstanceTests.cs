/*
 * Follows single sounds and queues through simulated time: fading, looping, pausing, and passing
 * from one sound to the next. The tests start sounds from SoundApp by name, run just short of a
 * turning point and then just past it, and compare the state on both sides. For the cross-fades
 * the loudness of the whole output is measured instead.
 */
using Mirevo.Voice.Sounds;

namespace Mirevo.App.Tests.Voice;

public sealed class AudioInstanceTests : IDisposable
{
    private readonly SoundApp _sound = new();

    public void Dispose() => _sound.Dispose();

    [Fact]
    public void ASoundFadesOutBeforeItsClipEndsAndLeavesNothingBehind()
    {
        // The clip lasts 2 s, so the fade starts at 1.5 s. The checks at 1.4, 1.6 and 2.1 s find
        // it playing, stopping and stopped.
        var instance = _sound.Controller.PlayUI("long")!.SetFadeOutTime(0.5f);

        _sound.App.Run(1.4);
        Assert.Equal(AudioInstance.Status.Playing, instance.State);
        _sound.App.Run(0.2);
        Assert.Equal(AudioInstance.Status.Stopping, instance.State);
        _sound.App.Run(0.5);
        Assert.Equal(AudioInstance.Status.Stopped, instance.State);
        Assert.False(instance.Exists());
    }

    [Fact]
    public void ALoopEndsAfterItsRounds()
    {
        // Three rounds of 0.5 s end at 1.5 s, between the checks at 1.45 and 1.55 s.
        var instance = _sound.Controller.PlayUI("loop")!.SetLoopCount(3);

        _sound.App.Run(1.45);
        Assert.Equal(AudioInstance.Status.Playing, instance.State);
        _sound.App.Run(0.1);
        Assert.Equal(AudioInstance.Status.Stopped, instance.State);
    }

    [Fact]
    public void AHardPauseHoldsSounds()
    {
        var instance = _sound.Controller.PlayUI("long")!;
        _sound.App.Run(0.5);
        PauseControl.SetHard(true);
        // Five seconds would be more than the rest of the clip, so it can only survive if the
        // pause really holds it.
        _sound.App.Run(5);
        Assert.True(instance.Exists());

        PauseControl.SetHard(false);
        _sound.App.Run(1);
        // Only 0.5 s before the pause and 1 s after it count.
        Assert.Equal(1.5f, instance.Source.Time, 0.05f);
    }

    [Fact]
    public void SoundsInAQueueFadeIntoEachOther()
    {
        var queue = new SceneObject("Queue").Add<AudioQueue>();
        for (int i = 0; i < 3; i++)
            queue.Add("long", crossFade: 0.5f);

        _sound.App.Run(6);

        // Three times 2 s that share 0.5 s twice; the last one has nothing to fade into.
        var loudness = _sound.Loudness();
        // The queue ends at 3 × 2 - 2 × 0.5 = 5 s, between indices 495 and 510. The range leaves
        // out the first fade-in and the very end, where low values are no gap.
        Assert.True(loudness[50..495].Min() > 0.2, "There is a gap.");
        Assert.True(loudness.Max() < 0.55, "Two sounds are at full volume together.");
        Assert.Equal(0, loudness[510..].Max());
    }

    [Fact]
    public void AClearedQueueTakesNewSounds()
    {
        var queue = new SceneObject("Queue").Add<AudioQueue>().Add("loop", 0).Add("short", 0);
        _sound.App.Run(0.1);

        // Clear takes the waiting "short" out, and Stop ends the loop at hand but not the queue,
        // so "long" follows.
        queue.Clear().Add("long", 0).Stop();
        _sound.App.Run(0.1);

        Assert.True(_sound.Controller.GetInstanceFor("long")!.Source.IsPlaying);
        Assert.False(_sound.Controller.IsPlayingSound("loop"));
    }
}

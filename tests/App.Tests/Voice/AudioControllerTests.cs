/*
 * Checks how sounds are looked up, played and placed through the controller that SoundApp sets up.
 * Sounds come from a general bank that banks in the scene can hide by name. A sound that plays is
 * an instance under the controller, which follows its object and disappears when it ends.
 */
using Mirevo.Engine.Audio;
using Mirevo.Voice.Sounds;
using Mirevo.Voice.Surroundings;

namespace Mirevo.App.Tests.Voice;

public sealed class AudioControllerTests : IDisposable
{
    private readonly SoundApp _sound = new();

    private AudioController Controller => _sound.Controller;

    public void Dispose() => _sound.Dispose();

    [Fact]
    public void ASceneHidesTheGeneralSoundsOfTheSameName()
    {
        // Three clips share the name "short", which the general bank has as well. The lookup must
        // pick among these three and never give the general one.
        var variants = new[] { "a", "b", "c" }.Select(static name => SoundApp.Tone(name, 0.1)).ToList();
        new SceneObject("Scene").Add(new AudioBankLoader
        {
            AudioBank = new AudioBank([.. variants.Select(static clip => new Sound { Name = "short", Clip = clip })]),
        });

        // The pick varies from call to call. If it is even, the chance that 100 calls miss one of
        // three clips is about 1 in 10^17.
        var played = Enumerable.Range(0, 100).Select(_ => Controller.GetSound("short")!.Clip).ToHashSet();

        Assert.True(played.SetEquals(variants));
        Assert.Equal("long", Controller.GetSound("long")!.Clip.Name);
    }

    [Fact]
    public void AnUnknownSoundPlaysNothing()
    {
        // Even with ThrowErrors on, an unknown name gives null and a line in the log, not an
        // exception.
        Controller.ThrowErrors = true;
        Assert.Null(Controller.PlayUI("nothing"));
        Assert.Contains(_sound.App.Lines, static line => line.Text.StartsWith("Cannot find soundID = ", StringComparison.Ordinal));
    }

    /// <summary>
    /// The blend is 1 only with a headset and no override; either condition alone gives 0.
    /// </summary>
    [Theory]
    [InlineData(true, false, 1)]
    [InlineData(true, true, 0)]
    [InlineData(false, false, 0)]
    public void ASoundFollowsItsObjectAndIsSpatialWithAHeadsetOnly(bool headset, bool overridden, float blend)
    {
        AppSettings.Features.VR = headset;
        AudioSpatialization.Override = overridden;
        var ball = new SceneObject("Ball");
        var instance = Controller.Play("loop", ball)!;

        // The object moves after the sound has started, and the sound catches up within one frame.
        ball.Transform.Position = new Vector3(1, 2, 3);
        _sound.App.RunFrame();

        Assert.Equal(ball.Transform.Position, instance.Transform.Position);
        Assert.Equal(blend, instance.Source.SpatialBlend);
        Assert.Equal(MixerGroup.Environmental, instance.Source.Group);
    }

    [Fact]
    public void TheControllerEnabledLastIsTheActiveOne()
    {
        // A new controller takes over as soon as it is added. When it is disabled, Instance
        // becomes null and does not fall back to the first one, which is still there.
        var second = new SceneObject("Other").Add(new AudioController { GeneralAudioBank = new AudioBank([]) });
        Assert.Same(second, AudioController.Instance);
        second.Enabled = false;
        Assert.Null(AudioController.Instance);
    }

    [Fact]
    public void ASoundIsFoundByNameWhileItPlays()
    {
        var instance = Controller.PlayUI("short");
        Assert.Same(instance, Controller.GetInstanceFor("short"));
        Assert.False(Controller.IsPlayingSound("long"));

        // The sound is over by now, and its object must have left the controller as well.
        _sound.App.Run(0.6);
        Assert.False(Controller.IsPlayingSound("short"));
        Assert.Empty(Controller.Object.Children);
    }

    /// <summary>
    /// From C up to E are four semitones, 2^(4/12) = 1.26; the way back is the inverse, 1 / 1.26 =
    /// 0.794.
    /// </summary>
    [Theory]
    [InlineData(AudioController.Key.C, AudioController.Key.E, 1.26)]
    [InlineData(AudioController.Key.E, AudioController.Key.C, 0.794)]
    public void PitchLeadsFromKeyToKey(AudioController.Key from, AudioController.Key to, float pitch) =>
        Assert.Equal(pitch, AudioController.ScaleToPitch(from, to), 0.001f);
}

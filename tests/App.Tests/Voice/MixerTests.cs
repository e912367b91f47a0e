/*
 * Checks how learners' volume settings and fades reach the mixer's named channels in decibels,
 * with VolumeOf reading each result back from the audio system.
 */
using Mirevo.Core.Errors;
using Mirevo.Voice.Sounds;

namespace Mirevo.App.Tests.Voice;

public sealed class MixerTests : IDisposable
{
    private readonly SoundApp _sound = new();

    private Mixer Mixer => _sound.Controller.Mixer;

    public void Dispose() => _sound.Dispose();

    /// <summary>
    /// Half the amplitude is 20 * log10(0.5) = -6.02. Zero percent would be minus infinity, hence
    /// the floor at -80, and percents outside 0 to 100 are clamped.
    /// </summary>
    [Theory]
    [InlineData(-5, -80)]
    [InlineData(0, -80)]
    [InlineData(50, -6.02)]
    [InlineData(100, 0)]
    [InlineData(130, 0)]
    public void TheLearnersPercentBecomeDecibels(float percent, float decibels) =>
        Assert.Equal(decibels, Mixer.CalculateDBFromLinear(percent), 0.01f);

    [Theory]
    [InlineData(Mixer.Group.Environmental, "Ambience,Environmental,Large_Reverb,Small_Reverb")]
    [InlineData(Mixer.Group.Voices, "Voices")]
    [InlineData(Mixer.Group.UI, "UI")]
    public void AVolumeMovesWhatBelongsToIt(Mixer.Group group, string moved)
    {
        Mixer.SetVolume(group, 50);
        string[] all = ["Ambience", "Environmental", "Large_Reverb", "Master", "Small_Reverb", "UI", "Voices"];
        Assert.Equal(moved, string.Join(',', all.Where(name => VolumeOf(name) < -6)));
    }

    [Fact]
    public void FadesRunWhileTheGameStandsStill()
    {
        _sound.App.World.Clock.TimeScale = 0;
        Mixer.Fade(Mixer.Group.Voices, 0.5f, 1);
        _sound.App.Run(1.1);
        // A fade to 0.5 ends at -40, halfway between -80 and 0 in decibels, whereas SetVolume at
        // 50 gives -6.02.
        Assert.Equal(-40, VolumeOf("Voices"), 0.01f);
    }

    [Fact]
    public void AShortFadeInReplacesALongFadeOut()
    {
        Mixer.Fade(Mixer.Group.Environmental, 0, 3);
        _sound.App.Run(1);
        Mixer.Fade(Mixer.Group.Environmental, 1, 1);
        // Long enough for the two seconds left of the first fade: had it not been replaced, it
        // would pull the volume down again.
        _sound.App.Run(4);
        Assert.Equal(0, VolumeOf("Environmental"));
    }

    [Fact]
    public void AGroupThatTheMixerLacksIsAnErrorWithItsCode()
    {
        new SceneObject("Errors").Add<ErrorHandlingManager>();
        Mixer.SetVolume((Mixer.Group)7, 50);
        Assert.Contains("EA001", Assert.Single(_sound.App.Errors).Message);
    }

    private float VolumeOf(string name) =>
        _sound.Audio.Mixer.TryGetVolume(name, out float decibels) ? decibels : throw new KeyNotFoundException(name);
}

/*
 * Turns a volume down by clicking the control, restarts the application and expects the same value
 * again, both as the control's text and as decibels in the mixer. Each start is a launch plus one
 * frame, and the control is built anew.
 */
using Mirevo.Engine.Audio;
using Mirevo.Voice.Sounds;

namespace Mirevo.App.Tests.Voice;

public sealed class VolumeControlTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AVolumeOfHalfSurvivesARestart()
    {
        Start();
        var control = AddControl();
        Assert.Equal("100%", TextOn(control));
        var less = control.Object.FindInChildren<Button>()!;
        less.Clicked.Raise();
        less.Clicked.Raise();
        // Half the amplitude is 20 * log10(0.5) = -6.02 dB.
        Assert.Equal(("50%", -6.02f), (TextOn(control), Decibels()));

        _app.Restart();
        Start();
        // Read before a new control is added, so the volume must come back without one.
        Assert.Equal(-6.02f, Decibels());
        Assert.Equal("50%", TextOn(AddControl()));
    }

    private static string TextOn(Component control) => control.Object.FindInChildren<Text>()!.Value;

    private static AccessibilityAudioControls AddControl()
    {
        var control = new SceneObject("Screen").Add<Canvas>().AddChild<AccessibilityAudioControls>();
        control.AudioGroupToControl = Mixer.Group.Environmental;
        return control;
    }

    private void Start()
    {
        _app.Launch();
        _app.RunFrame();
    }

    private float Decibels()
    {
        AudioSystem.Of(_app.World).Mixer.TryGetVolume("Ambience", out float decibels);
        return MathF.Round(decibels, 2);
    }
}

/*
 * Ties a stepper from 0 to 100 percent, in steps of 25, to the volume of one mixer group. Build
 * must run before the group is set, because the setter writes to the stepper.
 */
namespace Mirevo.Voice.Sounds;

/// <summary>Lets the learner set one of the volumes. What they choose is heard and stored at once.</summary>
public sealed class AccessibilityAudioControls : BoxComponent
{
    private Stepper _stepper = null!;

    public Mixer.Group AudioGroupToControl
    {
        get;
        set
        {
            field = value;
            // Set quietly, so that showing the stored volume does not count as a choice and store
            // it again.
            _stepper.SetQuietly((int)Mixer.GetConfigVolumeForGroup(value));
        }
    }

    protected override void Build()
    {
        _stepper = Object.Add<Stepper>();
        (_stepper.Most, _stepper.Step, _stepper.Format) = (100, 25, Localisation.WritePercent);
        _stepper.SetTerms("icons/less", "icons/more");
        _stepper.Changed.Add(UpdateVolumeValue);
    }

    private void UpdateVolumeValue(float percent)
    {
        Mixer.SetConfigVolumeForGroup(AudioGroupToControl, percent);
        // Storing comes first and needs no controller; without one, only the sound of this moment
        // stays unchanged.
        AudioController.Instance?.Mixer.SetVolume(AudioGroupToControl, percent);
    }
}

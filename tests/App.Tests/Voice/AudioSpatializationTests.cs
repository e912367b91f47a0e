/*
 * Checks that an override of spatial sound set during a unit lasts through graphs played inside it
 * and ends with the unit.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.Voice.Surroundings;

namespace Mirevo.App.Tests.Voice;

public sealed class AudioSpatializationTests : IDisposable
{
    private readonly StepApp _steps = new();

    public void Dispose() => _steps.Dispose();

    [Fact]
    public void SpatialSoundComesBackWhenTheUnitIsLeft()
    {
        // With the headset feature on, what Enabled gives here depends on the override.
        AppSettings.Features.VR = true;
        var (unit, inner) = (Sample.Graph("unit", new WaitingStep()), Sample.Graph("inner", new WaitingStep()));
        _steps.Sequencer.PushStackAndPlay(unit);
        AudioSpatialization.Override = true;

        // Starting an inner graph must not end the override, since the unit below it goes on.
        _steps.Sequencer.PushStackAndPlay(inner);
        Assert.False(AudioSpatialization.Enabled);
        Stay.InUnit.End();
        Assert.True(AudioSpatialization.Enabled);
    }
}

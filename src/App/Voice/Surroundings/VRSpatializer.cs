using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Surroundings;

/// <summary>Makes the source beside it a person's voice, heard from where the person is.</summary>
public sealed class VRSpatializer : Component
{
    protected override void OnStart()
    {
        var source = Object.Get<AudioSource>();
        source.Group = MixerGroup.Voices;
        source.SpatialBlend = AudioSpatialization.Enabled ? 1 : 0;
    }
}

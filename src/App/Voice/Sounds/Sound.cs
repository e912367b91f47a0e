using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Sounds;

/// <summary>One entry of a bank. Entries of the same name are variants of one sound.</summary>
public sealed record Sound
{
    public required string Name { get; init; }

    public required AudioClip Clip { get; init; }

    public bool Loop { get; init; }

    /// <summary>0 to 1.</summary>
    public float Volume { get; init; } = 1;

    public Mixer.Group MixerGroup { get; init; } = Mixer.Group.UI;
}

namespace Mirevo.Engine.Audio;

/// <summary>Where a sound goes through on its way to the loudspeakers; each group has a volume that bears its name.</summary>
public enum MixerGroup
{
    Master,
    Environmental,

    /// <summary>The first of the three that belong to Environmental.</summary>
    Ambience,

    /// <summary>Sounds as in a hall.</summary>
    Large_Reverb,

    /// <summary>Sounds as in a small room.</summary>
    Small_Reverb,
    Voices,
    UI,
}

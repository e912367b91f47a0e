namespace Mirevo.Engine.Audio.Mixing;

/// <summary>How one source should sound from now on.</summary>
internal readonly record struct Cue
{
    public required Voice Voice { get; init; }

    public AudioClip? Clip { get; init; }

    public MixerGroup Group { get; init; }

    /// <summary>Counts the starts and jumps of this source: another number than before begins at <see cref="Start"/>.</summary>
    public int Turn { get; init; }

    /// <summary>Place in the clip, in its samples.</summary>
    public int Start { get; init; }

    /// <summary>Samples of the mix to wait before it begins.</summary>
    public int Delay { get; init; }

    /// <summary>False fades it out and keeps its place.</summary>
    public bool Sounds { get; init; }

    public bool Loops { get; init; }

    public float Pitch { get; init; }

    public float Left { get; init; }

    public float Right { get; init; }
}

namespace Mirevo.Engine.Audio.Mixing;

/// <summary>Everything that should be heard at one moment. The main thread writes a whole one each frame.</summary>
internal sealed class CueSheet
{
    private Cue[] _cues = new Cue[64];
    private int _count;

    public ReadOnlySpan<Cue> Cues => _cues.AsSpan(0, _count);

    /// <summary>Amplitude of each group, that of Master included.</summary>
    public float[] Volumes { get; } = [.. Enum.GetValues<MixerGroup>().Select(static _ => 1f)];

    public RoomSound Room { get; set; }

    public void Clear()
    {
        // Clips are let go of, too.
        Array.Clear(_cues, 0, _count);
        _count = 0;
    }

    public void Add(in Cue cue)
    {
        if (_count == _cues.Length)
            Array.Resize(ref _cues, _count * 2);
        _cues[_count++] = cue;
    }
}

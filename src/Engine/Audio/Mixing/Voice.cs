namespace Mirevo.Engine.Audio.Mixing;

/// <summary>Plays one source's clip on the mixing thread, and tells the main thread how far it is.</summary>
internal sealed class Voice
{
    private AudioClip? _clip;
    private double _position;
    private int _delay;
    private bool _isFresh;
    private float _left;
    private float _right;
    private int _turn;
    private int _endedTurn;

    /// <summary>Nothing of it is to be heard.</summary>
    public bool IsSilent => Volatile.Read(ref _left) == 0 && Volatile.Read(ref _right) == 0;

    public bool HasEnded(int turn) => Volatile.Read(ref _endedTurn) == turn;

    /// <summary>Place in the clip, in its samples; nothing until the mixing thread knows of that turn.</summary>
    public double? PositionIn(int turn) =>
        Volatile.Read(ref _turn) == turn ? Volatile.Read(ref _position) : null;

    public void Mix(in Cue cue, ClipReader reader, StereoBlock target)
    {
        // After a jump the old place fades out in one block, and the new one begins in the next.
        if (cue.Turn != _turn && IsSilent)
            Begin(cue);
        bool sounds = cue.Sounds && cue.Turn == _turn && !HasEnded(_turn);
        if (_clip is null || !sounds && IsSilent)
            return;
        int skipped = Math.Min(_delay, StereoBlock.Length);
        _delay -= skipped;
        if (skipped < StereoBlock.Length)
            Play(cue, sounds, reader, target, skipped);
    }

    private void Begin(in Cue cue)
    {
        _clip = cue.Clip;
        _delay = cue.Delay;
        Volatile.Write(ref _position, cue.Start);
        Volatile.Write(ref _turn, cue.Turn);
        _isFresh = cue.Start == 0;
    }

    private void Play(in Cue cue, bool sounds, ClipReader reader, StereoBlock target, int from)
    {
        int count = StereoBlock.Length - from;
        float left = sounds ? cue.Left : 0;
        float right = sounds ? cue.Right : 0;
        double step = ClipReader.StepOf(_clip!, cue.Pitch);
        // A clip's own beginning is never softened; in its middle the volume rises from nothing.
        if (_isFresh)
            (_left, _right) = (left, right);
        _isFresh = false;
        if (!IsSilent || left > 0 || right > 0)
        {
            reader.Read(_clip!, _position, step, cue.Loops, count);
            StereoBlock.Add(reader.Block.Left.AsSpan(0, count), target.Left.AsSpan(from), _left, left);
            StereoBlock.Add(reader.Block.Right.AsSpan(0, count), target.Right.AsSpan(from), _right, right);
        }
        (_left, _right) = (left, right);
        MoveOn(step * count, cue.Loops);
    }

    private void MoveOn(double way, bool loops)
    {
        double position = _position + way;
        if (position >= _clip!.Length)
        {
            if (loops)
            {
                position %= _clip.Length;
            }
            else
            {
                (_left, _right) = (0, 0);
                Volatile.Write(ref _endedTurn, _turn);
            }
        }
        Volatile.Write(ref _position, position);
    }
}

namespace Mirevo.Engine.Animation;

/// <summary>One clip at a time on a part of the body, with fades from one to the next.</summary>
public sealed class AnimationLayer
{
    /// <summary>Seconds of a fade, unless said otherwise.</summary>
    public const float UsualFade = 0.5f;

    private readonly List<PlayState> _states = [];
    private float _fade;
    private float _goal = 1;

    /// <summary>0 freezes the layer, fades included.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>What this layer moves; null for all.</summary>
    public BoneMask? Mask { get; set; }

    /// <summary>How much it covers the layers below, 0 to 1.</summary>
    public float Weight { get; internal set; }

    /// <summary>The clip that plays or fades in.</summary>
    public PlayState? Current => _states.Count > 0 ? _states[^1] : null;

    /// <summary>
    /// Fades to a clip. The newest clip just goes on; one that loops and is still fading out comes back from where it is.
    /// </summary>
    /// <param name="fade">Seconds from nothing to full weight; a clip that already has some needs less.</param>
    public PlayState Play(Clip clip, float fade = UsualFade)
    {
        _fade = fade;
        _goal = 1;
        if (fade <= 0)
            Weight = 1;
        if (Current?.Clip == clip)
        {
            Current.Resume();
            return Current;
        }
        var state = _states.Find(state => state.Clip == clip && state.Loops) ?? new PlayState(clip);
        _states.Remove(state);
        float rest = 1 - state.Weight;
        foreach (var other in _states)
            other.ShareOfRest = rest > 0 ? other.Weight / rest : 0;
        _states.Add(state);
        state.Resume();
        if (_states.Count == 1 || fade <= 0)
            SetNewest(1);
        return state;
    }

    /// <summary>Gives the body back to the layers below.</summary>
    public void Stop(float fade = UsualFade)
    {
        _fade = fade;
        _goal = 0;
    }

    internal void Advance(float seconds)
    {
        if (Current is not { } newest)
            return;
        seconds *= Speed;
        float step = _fade > 0 ? seconds / _fade : 1;
        Weight = _goal > Weight ? Math.Min(Weight + step, _goal) : Math.Max(Weight - step, _goal);
        if (Weight <= 0 && _goal <= 0)
        {
            _states.Clear();
            return;
        }
        foreach (var state in _states)
            state.Advance(seconds);
        if (newest.Weight < 1)
            SetNewest(Math.Min(newest.Weight + step, 1));
        newest.EndIfDue();
    }

    /// <summary>Moves the pose as far towards this layer's as its weight says.</summary>
    internal void Apply(Pose pose)
    {
        float covered = 1 - Weight;
        foreach (var state in _states)
        {
            float share = state.Weight * Weight;
            covered += share;
            if (share > 0)
                state.Clip.Blend(pose, state.Time, share / covered, Mask);
        }
    }

    private void SetNewest(float weight)
    {
        _states[^1].Weight = weight;
        if (weight >= 1)
            _states.RemoveRange(0, _states.Count - 1);
        else
            for (int i = 0; i < _states.Count - 1; i++)
                _states[i].Weight = (1 - weight) * _states[i].ShareOfRest;
    }
}

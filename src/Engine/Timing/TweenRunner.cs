namespace Mirevo.Engine.Timing;

/// <summary>Moves all tweens on, oldest first, so that of two on one value the newer writes last.</summary>
public sealed class TweenRunner
{
    private readonly Clock _clock;
    private readonly List<ITween> _tweens = [];

    internal TweenRunner(Clock clock) => _clock = clock;

    public void Kill(object target) => ForEach(target, static tween => tween.Kill());

    public void Finish(object target) => ForEach(target, static tween => tween.Finish());

    /// <summary>Whatever they start has its own time.</summary>
    public void FinishAll()
    {
        foreach (var tween in _tweens.ToArray())
            tween.Finish();
    }

    internal void Add(ITween tween) => _tweens.Add(tween);

    internal void Clear() => _tweens.Clear();

    internal void Run()
    {
        int count = _tweens.Count;
        for (int i = 0; i < count; i++)
            _tweens[i].Advance(_clock);
        _tweens.RemoveAll(static tween => tween.IsDone);
    }

    private void ForEach(object target, Action<ITween> action)
    {
        int count = _tweens.Count;
        for (int i = 0; i < count; i++)
        {
            if (_tweens[i].Target == target)
                action(_tweens[i]);
        }
    }
}

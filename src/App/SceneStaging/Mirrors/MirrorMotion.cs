using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Mirrors;

/// <summary>A mirror grows out of a line, and goes back into it.</summary>
public sealed class MirrorMotion : Component
{
    private const float Seconds = 0.6f;

    private Tween<float>? _tween;

    /// <param name="state">"Show" or "Hide".</param>
    public void Play(string state)
    {
        _tween?.Kill();
        var (from, to) = state == "Show" ? (0.01f, 1) : (Transform.LocalScale.X, 0.01f);
        _tween = Tween.Float(from, to, Seconds, width => Transform.LocalScale = new Vector3(width, 1, 1)).For(this);
    }
}

namespace Mirevo.Avatars.Motion.Clips;

/// <summary>Moves its object as a clip tells, once, and holds the end.</summary>
public sealed class SceneObjectAnimator : Component
{
    private float _time;

    public SceneObjectClip? Clip { get; private set; }

    public void Play(SceneObjectClip clip) => (Clip, _time, Enabled) = (clip, 0, true);

    protected override void Update()
    {
        _time += World.Clock.Delta;
        Clip?.Apply(Object, _time);
    }
}

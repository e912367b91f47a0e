using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>
/// Plays clips on a person. Layer 0 moves the whole body; further ones cover parts of it. Clips go on and end while
/// nobody sees the person, but the bones rest.
/// </summary>
public sealed class AnimationPlayer(IReadOnlyList<Clip> clips) : Component
{
    private readonly List<AnimationLayer> _layers = [new() { Weight = 1 }];
    private Skeleton _skeleton = null!;

    /// <summary>What the person's own file brought. Clips of others with the same bones play as well.</summary>
    public IReadOnlyList<Clip> Clips { get; } = clips;

    public IReadOnlyList<AnimationLayer> Layers => _layers;

    /// <summary>The newest clip of the whole body.</summary>
    public PlayState? Current => _layers[0].Current;

    public PlayState Play(Clip clip, float fade = AnimationLayer.UsualFade) => _layers[0].Play(clip, fade);

    public PlayState Play(string clip, float fade = AnimationLayer.UsualFade) => Play(GetClip(clip), fade);

    public Clip GetClip(string name) =>
        FindClip(name) ?? throw new InvalidOperationException($"{Object} has no clip \"{name}\".");

    public Clip? FindClip(string name)
    {
        foreach (var clip in Clips)
        {
            if (clip.Name == name)
                return clip;
        }
        return null;
    }

    /// <summary>A layer above the others.</summary>
    public AnimationLayer AddLayer(BoneMask? mask = null)
    {
        var layer = new AnimationLayer { Mask = mask };
        _layers.Add(layer);
        return layer;
    }

    /// <summary>Holds the pose, or lets it go on.</summary>
    public void SetFrozen(bool frozen)
    {
        foreach (var layer in _layers)
            layer.Speed = frozen ? 0 : 1;
    }

    /// <summary>Makes the pose right at once, for whoever reads bones before the next frame's animation.</summary>
    public void Evaluate()
    {
        Apply();
        _skeleton.Solve();
    }

    protected override void OnCreate() => _skeleton = Object.Get<Skeleton>();

    protected override void OnEnable() => World.Phases.Animation += Advance;

    protected override void OnDisable() => World.Phases.Animation -= Advance;

    private void Advance()
    {
        foreach (var layer in _layers)
            layer.Advance(World.Clock.Delta);
        if (_skeleton.ShouldMove)
            Apply();
    }

    private void Apply()
    {
        foreach (var layer in _layers)
            layer.Apply(_skeleton.Animated);
    }
}

using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Drawing;

/// <summary>Darkens the corners of the room that its object is.</summary>
public sealed class Occlusion(OcclusionField field) : Component
{
    public OcclusionField Field { get; } = field;

    protected override void OnEnable() => DrawingSet.Of(World).Occlusions.Add(this);

    protected override void OnDisable() => DrawingSet.Of(World).Occlusions.Remove(this);
}

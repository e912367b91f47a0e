using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Drawing;

/// <summary>
/// The light of a room: soft from all sides, and one direct light that shines along the object's z and casts soft
/// shadows. The first one that is enabled counts; without one, rooms are lit as this one is by itself.
/// </summary>
public sealed class Sun : Component
{
    /// <summary>Linear; what arrives from straight ahead.</summary>
    public Vector3 Colour { get; set; } = new(1.55f, 1.45f, 1.3f);

    /// <summary>Linear; what arrives from all sides.</summary>
    public Vector3 Ambient { get; set; } = new(0.5f, 0.51f, 0.52f);

    protected override void OnEnable() => DrawingSet.Of(World).Suns.Add(this);

    protected override void OnDisable() => DrawingSet.Of(World).Suns.Remove(this);
}

using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Drawing;

/// <summary>
/// The light of a room: soft from all sides, and one direct light that shines along the object's z and casts soft
/// shadows. The first one that is enabled counts; without one, rooms are lit as this one is by itself.
/// </summary>
public sealed class Sun : Component
{
    internal static readonly Vector3 UsualColour = new(0.46f, 0.38f, 0.28f);
    internal static readonly Vector3 UsualAmbient = new(0.52f, 0.52f, 0.52f);

    /// <summary>Linear; what arrives from straight ahead.</summary>
    public Vector3 Colour { get; set; } = UsualColour;

    /// <summary>Linear; what arrives from all sides.</summary>
    public Vector3 Ambient { get; set; } = UsualAmbient;

    protected override void OnEnable() => DrawingSet.Of(World).Suns.Add(this);

    protected override void OnDisable() => DrawingSet.Of(World).Suns.Remove(this);
}

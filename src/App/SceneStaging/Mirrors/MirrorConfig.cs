using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Mirrors;

/// <summary>One of the mirrors that a room can put before the learner.</summary>
public sealed record MirrorConfig
{
    public required string ID { get; init; }

    /// <summary>Holds all that shows.</summary>
    public required SceneObject ParentObj { get; init; }

    /// <summary>From 0 to 1.</summary>
    public float Zoom { get; set; }

    /// <summary>It takes the turn of its place, and then faces the learner.</summary>
    public bool AllowMirrorSurfaceRotation { get; init; }

    /// <summary>Films the learner for a screen.</summary>
    public Camera? ReflectCamera { get; init; }

    /// <summary>That screen.</summary>
    public MeshRenderer? RenderSurface { get; init; }

    /// <summary>Pixels of the film.</summary>
    public Vector2 Resolution { get; init; } = new(640, 360);

    public MirrorMotion? Animator { get; init; }
}

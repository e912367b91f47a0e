namespace Mirevo.Engine.Animation;

/// <summary>How a mesh hangs on bones: their names, in the order of the mesh's joint numbers.</summary>
public sealed record Skin
{
    public required string[] Bones { get; init; }

    /// <summary>From the mesh's resting place into that of each bone (row vectors).</summary>
    public required Matrix4x4[] InverseBinds { get; init; }
}

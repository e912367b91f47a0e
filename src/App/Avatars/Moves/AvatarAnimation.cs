namespace Mirevo.Avatars.Moves;

/// <summary>A clip that directions ask for by tag, and the stance that it belongs to.</summary>
public sealed record AvatarAnimation
{
    public const string Wait = "Wait";
    public const string Idle = "Idle";
    public const string Nod = "Nod";

    /// <summary>Everybody's file has its own cut of it under this name.</summary>
    public required string Clip { get; init; }

    /// <summary><see cref="Stances.Any"/> fits every stance.</summary>
    public Stances Stance { get; init; } = Stances.Any;

    /// <summary>Separated by commas.</summary>
    public string Tags { get; init; } = "";

    /// <summary>Begins anywhere, so that nobody breathes in step.</summary>
    public bool IsIdle { get; init; }

    /// <summary>How far the head may leave the clip to look at something, 0 to 1.</summary>
    public float IKStrength { get; init; } = 1;

    /// <summary>Separated by commas; audiences choose by them.</summary>
    public string Groups { get; init; } = "";
}

using Mirevo.Core.Content;
using Mirevo.Engine;

namespace Mirevo.Avatars.Hands;

/// <summary>How far fingers are bent: 0 stretched out, 1 in a fist. Null leaves a finger as it is.</summary>
public sealed record HandShape
{
    public float? Thumb { get; init; }

    public float? Index { get; init; }

    /// <summary>The middle and the ring finger.</summary>
    public float? Middle { get; init; }

    public float? Little { get; init; }
}

/// <summary>What hands can do, from people/hands.json.</summary>
public sealed record HandShapes
{
    public const string File = "people/hands.json";

    /// <summary>While nothing is asked of them.</summary>
    public required HandShape Rest { get; init; }

    /// <summary>By the name of the layer, from the lowest to the uppermost one.</summary>
    public required IReadOnlyDictionary<string, HandShape> Layers { get; init; }

    /// <summary>Closed as far as they get around something, by <see cref="HandPoseId"/>.</summary>
    public required IReadOnlyList<HandShape> Grips { get; init; }

    public static HandShapes Current => World.Current.Services.Find<HandShapes>()
        ?? World.Current.Services.Add(ContentFile.Read<HandShapes>(File));
}

using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Audio;

/// <summary>Where the world is heard from: the place of the main camera.</summary>
internal readonly record struct Ears(Vector3 Position, Vector3 Right)
{
    /// <summary>A sound from one side reaches the other ear too, 12 dB quieter.</summary>
    private const float Width = 0.7f;

    /// <summary>Metres. A sound inside the head comes from no side.</summary>
    private const float HeadSize = 0.3f;

    public static Ears OfMainCamera() => Camera.Main is { } camera
        ? new Ears(camera.Transform.Position, camera.Transform.Right)
        : new Ears(Vector3.Zero, Vector3.UnitX);

    /// <summary>Volumes at the left and the right ear; from the front, both are the same.</summary>
    public (float Left, float Right) Hear(Vector3 place, float minDistance, float maxDistance)
    {
        var way = place - Position;
        float distance = way.Length();
        if (distance >= maxDistance)
            return (0, 0);
        float volume = distance <= minDistance ? 1 : minDistance / distance;
        float side = Vector3.Dot(way, Right) / Math.Max(distance, HeadSize) * Width;
        // The energy stays the same on the way from left to right.
        var (right, left) = MathF.SinCos((1 + side) * MathF.PI / 4);
        return (volume * left * MathF.Sqrt(2), volume * right * MathF.Sqrt(2));
    }
}

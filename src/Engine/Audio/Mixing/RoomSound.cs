namespace Mirevo.Engine.Audio.Mixing;

/// <summary>How much of voices and surroundings the walls give back: a share for each of the two reverbs.</summary>
internal readonly record struct RoomSound(float Small, float Large)
{
    public static RoomSound Between(RoomSound from, RoomSound to, float t) =>
        new(float.Lerp(from.Small, to.Small, t), float.Lerp(from.Large, to.Large, t));
}

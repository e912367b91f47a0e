namespace Mirevo.Avatars.Hands;

/// <summary>How fast hands take up a pose, and leave it.</summary>
internal static class HandBlend
{
    /// <summary>A second.</summary>
    private const float INPUT_RATE_CHANGE = 20;

    public static float Towards(float blend, bool isWanted, float seconds) =>
        Math.Clamp(blend + ((isWanted ? 1 : -1) * INPUT_RATE_CHANGE * seconds), 0, 1);
}

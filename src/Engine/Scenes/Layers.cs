namespace Mirevo.Engine.Scenes;

/// <summary>The layers that have a purpose of their own; the others are free.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Rays pass through, unless they ask for this layer.</summary>
    public const int IgnoreRays = 2;

    public const int Interface = 5;

    /// <summary>Bodies as others see them.</summary>
    public const int Avatar = 9;

    /// <summary>The body that the learner looks out of.</summary>
    public const int AvatarFP = 10;

    /// <summary>The bones of a person in a headset.</summary>
    public const int AvatarRig = 15;

    public const int AvatarRigHands = 16;

    /// <summary>What a ray meets unless it is told otherwise.</summary>
    public const uint MetByRays = ~(1u << IgnoreRays);

    /// <summary>The mask that cameras and rays take.</summary>
    public static uint MaskOf(params ReadOnlySpan<int> layers)
    {
        uint mask = 0;
        foreach (int layer in layers)
            mask |= 1u << layer;
        return mask;
    }
}

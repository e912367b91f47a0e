using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Rig;

/// <summary>
/// A headset's wide view makes things smaller on its display than a screen would. This keeps their finer versions as far
/// away as there.
/// </summary>
public sealed class VRLODBiasSetter : Component
{
    /// <summary>Degrees from the lower to the upper edge of a view without a headset.</summary>
    private const float DEFAULT_NON_VR_FOV = 60;

    /// <summary>Multiplies the bias each time.</summary>
    public void ApplyBiasNow()
    {
        if (!AppSettings.Features.VR || Camera.Main is not { } eyes)
            return;
        float scale = eyes.Projection.M22;
        if (MathF.Abs(scale - 1) <= 0.01f)
            return; // No headset has told its view yet.
        float view = 2 * MathF.Atan(1 / scale);
        if (view * Angles.ToDegrees is >= 79.99f and <= 120.01f)
            DetailLevels.SetBias(World, DetailLevels.GetBias(World) * MathF.Tan(view / 2) / MathF.Tan(DEFAULT_NON_VR_FOV / 2 * Angles.ToRadians));
    }
}

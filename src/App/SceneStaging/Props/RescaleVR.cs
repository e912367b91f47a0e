namespace Mirevo.SceneStaging.Props;

/// <summary>Fits a body to the learner's arms and shoulders. Measures are in centimetres.</summary>
public sealed class RescaleVR : Component
{
    private const float Tiny = 1e-5f;

    /// <summary>Takes what an earlier calibration has kept.</summary>
    public bool GetPlayerMeasurementsFromPlayerPrefs { get; init; }

    public float MinPlayerHandsDist { get; init; }

    public float MaxPlayerHandsDist { get; init; }

    public float MinPlayerShouldersDist { get; init; }

    public float MaxPlayerShouldersDist { get; init; }

    public float PlayerHandsDistance { get; set; } = 165;

    public float PlayerShouldersDistance { get; set; }

    public float AvatarHeight { get; init; } = 180;

    public float AvatarHandsDistance { get; init; } = 140;

    public required float AvatarShouldersDistance { get; init; }

    public required Transform LeftClavicle { get; init; }

    public required Transform RightClavicle { get; init; }

    public required Transform LeftShoulder { get; init; }

    public required Transform RightShoulder { get; init; }

    public required Transform LeftHand { get; init; }

    public required Transform RightHand { get; init; }

    public void Resize()
    {
        float scale = PlayerHandsDistance * 1.1f / AvatarHeight;
        Transform.LocalScale = new Vector3(scale);
        var (left, right) = (LeftClavicle.Position, RightClavicle.Position);
        var middle = Vector3.Lerp(left, right, 0.5f);
        var way = right - left;
        way = way.Length() > Tiny ? Vector3.Normalize(way) : Vector3.Zero;
        float distance = scale * Vector3.Distance(middle, right) * (PlayerShouldersDistance / AvatarShouldersDistance);
        (LeftClavicle.Position, RightClavicle.Position) = (middle - way * distance, middle + way * distance);
        float arms = (PlayerHandsDistance - PlayerShouldersDistance) / (scale * (AvatarHandsDistance - AvatarShouldersDistance));
        LeftShoulder.LocalScale = RightShoulder.LocalScale = new Vector3(arms);
        LeftHand.LocalScale = RightHand.LocalScale = new Vector3(1 / arms); // Hands keep their size.
    }

    protected override void OnStart()
    {
        if (GetPlayerMeasurementsFromPlayerPrefs)
        {
            PlayerHandsDistance = Kept("PlayerHandsDistance", MinPlayerHandsDist, MaxPlayerHandsDist);
            PlayerShouldersDistance = Kept("PlayerShoulderDistance", MinPlayerShouldersDist, MaxPlayerShouldersDist);
        }
        Resize();
    }

    private static float Kept(string key, float least, float most)
    {
        _ = float.TryParse(Preferences.GetString(key), System.Globalization.CultureInfo.InvariantCulture, out float kept);
        return MathF.Min(MathF.Max(kept, least), most);
    }
}

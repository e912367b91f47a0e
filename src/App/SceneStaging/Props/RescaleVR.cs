/*
 * Scales a whole body by the learner's arm span, then corrects its collar bones and arms on their
 * own. OnEnable looks up the bones and hooks Fit to the skeleton's Solved event, OnStart may load
 * stored measures, and Resize applies the overall scale. A changed PlayerHandsDistance reaches
 * that scale only at the next Resize, though Fit reads it each time it runs.
 */
using System.Globalization;
using Mirevo.Engine.Animation;

namespace Mirevo.SceneStaging.Props;

/// <summary>On somebody: fits their body to the learner's arms and shoulders. Measures are in centimetres.</summary>
public sealed class RescaleVR : Component
{
    private Skeleton? _skeleton;
    private Bone[] _collarBones = [];
    private Bone[] _arms = [];

    /// <summary>Takes what an earlier calibration has kept.</summary>
    public bool GetPlayerMeasurementsFromPlayerPrefs { get; init; }

    public float MinPlayerHandsDist { get; init; }

    public float MaxPlayerHandsDist { get; init; }

    public float MinPlayerShouldersDist { get; init; }

    public float MaxPlayerShouldersDist { get; init; }

    public float PlayerHandsDistance { get; set; } = 165;

    /// <summary>0 if nobody has measured it: then the body keeps its own.</summary>
    public float PlayerShouldersDistance { get; set; }

    public float AvatarHeight { get; init; } = 180;

    public float AvatarHandsDistance { get; init; } = 140;

    public required float AvatarShouldersDistance { get; init; }

    /// <summary>
    /// With the defaults, 165 * 1.1 / 180 gives about 1.008.
    /// </summary>
    private float Scale => PlayerHandsDistance * 1.1f / AvatarHeight;

    public void Resize()
    {
        Transform.LocalScale = new Vector3(Scale);
        _skeleton?.Solve();
    }

    protected override void OnEnable()
    {
        _skeleton = Object.FindInChildren<Skeleton>();
        if (_skeleton is null)
            return;
        _collarBones = [_skeleton["LeftShoulder"], _skeleton["RightShoulder"]];
        // Each joint's offset is the length of the piece before it, so that of LowerArm sets the
        // upper arm.
        _arms = [.. from side in new[] { "Left", "Right" } from joint in new[] { "LowerArm", "ForearmTwist", "Hand" } select _skeleton[$"{side}{joint}"]];
        _skeleton.Solved += Fit;
    }

    protected override void OnDisable() => _skeleton?.Solved -= Fit;

    protected override void OnStart()
    {
        // The limits must be set for this, since a pair left at 0 clamps the measure to 0.
        if (GetPlayerMeasurementsFromPlayerPrefs)
        {
            PlayerHandsDistance = Kept("PlayerHandsDistance", MinPlayerHandsDist, MaxPlayerHandsDist);
            PlayerShouldersDistance = Kept("PlayerShoulderDistance", MinPlayerShouldersDist, MaxPlayerShouldersDist);
        }
        Resize();
    }

    /// <summary>In each pose anew. What is moved away from its parent makes that longer, and hands keep their size.</summary>
    private void Fit()
    {
        float shoulders = PlayerShouldersDistance > 0 ? PlayerShouldersDistance : AvatarShouldersDistance;
        // Divided by Scale because the object's own scale enlarges the arms again. With both
        // shoulder widths at 40 and the other defaults, (165 - 40) / (1.008 * 100) is about 1.24.
        float arms = (PlayerHandsDistance - shoulders) / (Scale * (AvatarHandsDistance - AvatarShouldersDistance));
        // Taken before either bone moves, so that both shift about the same point.
        var middle = (_collarBones[0].LocalPosition + _collarBones[1].LocalPosition) / 2;
        foreach (var bone in _collarBones)
            bone.LocalPosition = middle + (bone.LocalPosition - middle) * (Scale * shoulders / AvatarShouldersDistance);
        foreach (var joint in _arms)
            joint.LocalPosition *= arms;
    }

    private static float Kept(string key, float least, float most)
    {
        // A missing or unreadable entry parses as 0 and so ends at the lower limit.
        _ = float.TryParse(Preferences.GetString(key), CultureInfo.InvariantCulture, out float kept);
        return MathF.Min(MathF.Max(kept, least), most);
    }
}

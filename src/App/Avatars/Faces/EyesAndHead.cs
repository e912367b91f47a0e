namespace Mirevo.Avatars.Faces;

/// <summary>Looks at something with eyes and head, and away now and then.</summary>
public sealed class EyesAndHead : Component
{
    public Transform? LookAtTarget { get; set; }

    /// <summary>How much the clip that plays leaves to the gaze, 0 to 1.</summary>
    public float IKWeightScale { get; set; } = 1;

    /// <summary>From 0 to 1; the higher, the shorter the looks away.</summary>
    public float StareIntensity { get; set; } = 0.3f;

    /// <summary>Takes what the unit wants for everybody, or for this character.</summary>
    public void UpdateStareIntensity()
    {
    }
}

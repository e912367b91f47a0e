namespace Mirevo.Avatars.Hands;

/// <summary>How a hand closes around something. The numbers are those of "Pose" in <see cref="HandAnimator"/>.</summary>
public enum HandPoseId
{
    Default,
    Generic,
    PingPongBall,
    Controller,
}

/// <summary>Tells on something to hold how a hand holds it.</summary>
public sealed class HandPose : Component
{
    /// <summary>The index may stay stretched out meanwhile.</summary>
    public bool AllowPointing { get; init; }

    public bool AllowThumbsUp { get; init; }

    public HandPoseId PoseId { get; init; }
}

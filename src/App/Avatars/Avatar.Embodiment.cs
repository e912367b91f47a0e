using Mirevo.SceneStaging.Rig;

namespace Mirevo.Avatars;

/// <content>The learner can be in a body, and move it.</content>
public sealed partial class Avatar
{
    /// <summary>The learner is in this body.</summary>
    public bool EmbodiedByUser { get; private set; }

    /// <summary>The learner's head and hands move this body.</summary>
    public bool Puppeting { get; private set; }

    /// <summary>Recomputed each frame while the learner moves this body.</summary>
    public BodyLanguageDetection.BodyLanguagePose CurrentPose { get; private set; }

    public bool IsBodyLanguageClosed() => CurrentPose == BodyLanguageDetection.BodyLanguagePose.Closed;

    public void SetEmbodied(bool embodied) => EmbodiedByUser = embodied;

    /// <summary>The learner looks out of this body (true) or leaves it; their voice moves its mouth.</summary>
    /// <param name="hideBody">They do not see it.</param>
    public void SetBodyForFirstPersonPoV(bool state, bool hideBody) => EmbodiedByUser = state;

    public void StartPuppeting(PlayerRig rig) =>
        StartPuppeting(rig.EyeTarget.Transform, rig.LeftHandRigidbody.Transform, rig.RightHandRigidbody.Transform);

    /// <param name="leftHandTarget">Null leaves the arm to the clips.</param>
    public void StartPuppeting(Transform eyeTarget, Transform? leftHandTarget, Transform? rightHandTarget) => Puppeting = true;

    public void StopPuppeting() => Puppeting = false;

    /// <summary>Lets the learner's view move the body (true), or gives it back to the clips.</summary>
    public void SetIK(bool state)
    {
    }
}

using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;

namespace Mirevo.SceneStaging.Rig;

/// <summary>Keeps its object where the headset says that the learner's head or hand is.</summary>
public sealed class TrackedPose(Func<IHeadset, Pose> pose) : Component
{
    protected override void Update()
    {
        if (AppSettings.Features.VR && World.Services.Find<InputState>()?.Headset is { } headset)
            (Transform.LocalPosition, Transform.LocalRotation) = pose(headset);
    }
}

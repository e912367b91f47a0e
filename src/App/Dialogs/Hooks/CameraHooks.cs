using Mirevo.SceneStaging.Rig;

namespace Mirevo.Dialogs.Hooks;

/// <summary>Shows the scene from other places when certain lines begin. A headset follows the learner's head instead.</summary>
public sealed class CameraHooks : SpeechPartHook
{
    public IReadOnlyList<CameraHookInfo> CameraHookInfos { get; init; } = [];

    protected override void OnSpeechChange(string id)
    {
        if (AppSettings.Features.VR || PlayerRigManager.Instance?.ActiveRig.CameraController is not { } camera)
            return;
        foreach (var hook in CameraHookInfos.Where(hook => hook.ID == id))
        {
            camera.ResetToDefault();
            camera.SetPositionAndRotation(hook.Position, Angles.FromEuler(hook.Rotation), animate: false);
        }
    }
}

/// <param name="ID">That of a line.</param>
/// <param name="Rotation">Degrees.</param>
public sealed record CameraHookInfo(string ID, Vector3 Position, Vector3 Rotation);

using Mirevo.Sessions.Scripts;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>Shows the room from where the content asks for it. A headset follows the learner's head instead.</summary>
public sealed class CameraDirector : Singleton<CameraDirector>
{
    /// <summary>For who wants to come back to this view.</summary>
    public CameraInstruction? LastPlayedInstruction { get; set; }

    public void PlayCameraInstruction(CameraInstruction? instruction) => LastPlayedInstruction = instruction;

    /// <summary>The view that the rig has by itself.</summary>
    public void ResetCamera()
    {
    }

    /// <summary>Looks straight ahead again, from where the rig is.</summary>
    public void ResetCameraInPlace()
    {
    }

    public void RestoreHiddenEmbodiedAvatar()
    {
    }
}

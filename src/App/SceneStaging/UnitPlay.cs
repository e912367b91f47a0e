using Mirevo.Avatars;
using Mirevo.SceneStaging.Components;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.SceneStaging;

public static class UnitPlay
{
    extension(ApplicationExtensions)
    {
        /// <summary>People and room of a unit go, behind a fade if somebody can be seen. Afterwards it is light in any case.</summary>
        public static void StopUnitPlay()
        {
            bool showsPeople = AvatarManager.Instance?.GetLoadedAvatars(includeUser: false).Any(static avatar => avatar.Object.ActiveSelf) == true;
            if (showsPeople && ScreenFade.Active is { } fade)
                fade.FadeOut(onComplete: Clear);
            else
                Clear();
        }
    }

    private static void Clear()
    {
        AvatarManager.Instance?.UnloadAll(keepUser: true);
        AvatarManager.Instance?.UserAvatar?.Object.ActiveSelf = false;
        HookManager.Instance?.Clear();
        EnvironmentManager.Instance?.UnloadEnvironment();
        PlayerRigManager.Instance?.ActiveRig?.CameraController?.SetUserControlMode(CameraControlMode.None);
        ScreenFade.Active?.FadeIn();
    }
}

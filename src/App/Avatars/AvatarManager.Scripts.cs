/*
 * Plays a script's start directions in their order, each on the avatar that GetAvatar finds for
 * its subject; a null script is logged and plays nothing.
 */
using Mirevo.Engine;
using Mirevo.SceneStaging.Directions;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Avatars;

/// <content>Before a script plays, everybody does what it begins with.</content>
public sealed partial class AvatarManager
{
    public void SetupAvatarsFromScript(Script? script)
    {
        if (script is null)
            Log.Error("Avatars", "Missing script");
        foreach (var direction in script?.StartAvatarDirection ?? [])
            AvatarDirection.Play(GetAvatar(direction.Subject), direction, audioLength: 0, skipAnimations: false);
    }
}

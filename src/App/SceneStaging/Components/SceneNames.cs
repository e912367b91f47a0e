using Mirevo.Avatars;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.SceneStaging.Components;

/// <summary>
/// Finds what authored files name: "Seat2", "Grace/LeftHand". The first object of a name counts, and each further part is
/// somewhere below the one before it. "Camera" is the learner's view.
/// </summary>
public static class SceneNames
{
    public const string Camera = "Camera";

    /// <param name="own">The panel, room or unit that the name stands in, which comes first.</param>
    public static SceneObject? Find(string path, SceneObject? own = null) => Find(path.Split('/'), own);

    // PERF: for whoever waits for an object and asks in each frame, this allocates nothing.
    internal static SceneObject? Find(string[] path, SceneObject? own)
    {
        var found = own.Exists() ? FindFirst(own, path[0]) : null;
        if (found is null && path[0] == Camera)
            found = PlayerRigManager.Instance?.ActiveRig.Camera?.Object;
        found ??= AvatarManager.Instance?.GetAvatar(path[0], errorOnNotFound: false)?.Object;
        found ??= EnvironmentManager.Instance?.FindInRoom(path[0]);
        found ??= HookManager.Instance is { } hooks ? FindBelow(hooks.Object, path[0]) : null;
        return Follow(path, found);
    }

    /// <summary>Only the panel's own.</summary>
    internal static SceneObject? FindPart(string[] path, SceneObject panel) => Follow(path, FindFirst(panel, path[0]));

    internal static SceneObject? FindBelow(SceneObject item, string name)
    {
        for (int i = 0; i < item.Children.Count; i++)
        {
            var child = item.Children[i];
            if (!child.IsLeaving && (child.Name == name ? child : FindBelow(child, name)) is { } found)
                return found;
        }
        return null;
    }

    private static SceneObject? FindFirst(SceneObject own, string name) => FindBelow(own, name) ?? (own.Name == name ? own : null);

    private static SceneObject? Follow(string[] path, SceneObject? found)
    {
        for (int i = 1; i < path.Length && found is not null; i++)
            found = FindBelow(found, path[i]);
        return found;
    }
}

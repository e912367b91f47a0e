/*
 * Unloads each avatar named in Characters on entry and leaves through "exit" in the same call, so
 * an empty list simply passes on.
 */
using Mirevo.Avatars;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Lets people go for good.</summary>
public sealed class UnloadAvatarNode : StepNode
{
    public List<string> Characters { get; set; } = [];

    public override void OnEnter()
    {
        base.OnEnter();
        foreach (string name in Characters)
            AvatarManager.Instance?.UnloadAvatar(name);
        OnExit("exit");
    }
}

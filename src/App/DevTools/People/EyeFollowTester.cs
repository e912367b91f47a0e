using Mirevo.Avatars;
using Mirevo.SceneStaging.Props;

namespace Mirevo.DevTools.People;

/// <summary>Lets somebody and a thing look at each other, wherever the thing goes.</summary>
public sealed class EyeFollowTester : Component
{
    public Avatar? Avatar { get; set; }

    /// <summary>Somewhere in it is a <see cref="FaceTowards"/>.</summary>
    public required SceneObject LookAtTarget { get; init; }

    public void Reset()
    {
        if (Avatar is null)
            return;
        Avatar.EyesAndHead?.LookAtTarget = LookAtTarget.Transform;
        LookAtTarget.FindInChildren<FaceTowards>()?.Target = Avatar.GazeTarget?.Transform;
    }

    protected override void OnStart() => Reset();
}

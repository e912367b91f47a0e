using Mirevo.Avatars;

namespace Mirevo.DevTools.People;

/// <summary>Holds two people in their idle pose, to compare how they sit.</summary>
public sealed class SitTest : Component
{
    public required Avatar Avatar { get; init; }

    public required Avatar Other { get; init; }

    /// <summary>Stays in its place, whatever the clips do to it.</summary>
    public required Transform Root { get; init; }

    protected override void OnStart()
    {
        foreach (var person in new[] { Avatar, Other })
        {
            person.SetIK(false);
            person.SetToIdleAnimation();
        }
    }

    protected override void LateUpdate() => Root.LocalPosition = Vector3.Zero;
}

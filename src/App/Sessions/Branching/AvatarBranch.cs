using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Branching;

/// <summary>Goes on by who the learner is: a port for each of some avatars, "noAvatar", and "exit" for everybody else.</summary>
public sealed class AvatarBranch : StepNode
{
    private const string NoAvatar = "noAvatar";

    /// <summary>The ids of those who have a way of their own.</summary>
    public List<string> Avatars { get; set; } = [];

    public override IEnumerable<string> Outputs => [.. Avatars, NoAvatar, "exit"];

    public override void OnEnter()
    {
        base.OnEnter();
        string? avatar = UserProfileManager.Instance?.UserProfile.CurrentAvatar;
        OnExit(string.IsNullOrEmpty(avatar) ? NoAvatar : Avatars.Contains(avatar) ? avatar : "exit");
    }
}

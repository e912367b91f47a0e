using Mirevo.Avatars;
using Mirevo.SceneStaging.Environments;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Moves people to other seats, in plain sight.</summary>
public sealed class RepositionNode : StepNode
{
    public List<Reposition> Repositions { get; set; } = [];

    public override void OnEnter()
    {
        base.OnEnter();
        foreach (var (name, seat) in Repositions)
        {
            if (AvatarManager.Instance?.GetAvatar(name) is { } avatar)
                avatar.PlaceInSeat(EnvironmentManager.Instance?.GetSeat(seat));
        }
        OnExit("exit");
    }

    /// <param name="Avatar">Name of a character; may hold placeholders.</param>
    public sealed record Reposition(string Avatar, string NewSeat);
}

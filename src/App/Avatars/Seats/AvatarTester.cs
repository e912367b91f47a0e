namespace Mirevo.Avatars.Seats;

/// <summary>Puts somebody into a seat and lets them move, to see how that looks.</summary>
public sealed class AvatarTester : Component
{
    public required AvatarSeat Seat { get; init; }

    public required Avatar Avatar { get; init; }

    public string AnimationTag { get; set; } = "";

    public void Place() => Avatar.PlaceInSeat(Seat);

    public void PlayAnimation() => Avatar.Animate(AnimationTag);

    protected override void OnStart() => Place();
}

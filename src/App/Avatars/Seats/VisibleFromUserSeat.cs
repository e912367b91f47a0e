namespace Mirevo.Avatars.Seats;

/// <summary>Shows its object, such as a wall, only while the learner has one of some seats.</summary>
public sealed class VisibleFromUserSeat : Component
{
    public IReadOnlyList<AvatarSeat> AvatarSeats { get; init; } = [];

    /// <summary>Shows it for all other seats instead.</summary>
    public bool Invert { get; init; }

    // It goes on listening while the object is hidden, or nothing would bring that back.
    protected override void OnCreate() => EventsManager.Subscribe<AvatarMovedSeatEvent>(Update);

    protected override void OnDestroy() => EventsManager.Unsubscribe<AvatarMovedSeatEvent>(Update);

    private void Update(AvatarMovedSeatEvent moved)
    {
        if (AvatarManager.Instance is { } people && people.IsUserAvatar(moved.Avatar))
            Object.ActiveSelf = AvatarSeats.Contains(moved.Seat) != Invert;
    }
}

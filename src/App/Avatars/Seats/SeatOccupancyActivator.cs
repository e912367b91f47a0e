namespace Mirevo.Avatars.Seats;

/// <summary>Shows some things while a seat is taken, and others while it is free.</summary>
public sealed class SeatOccupancyActivator : Component
{
    private AvatarSeat? _seat;

    /// <summary>Null for the one on the same object.</summary>
    public AvatarSeat? Seat { get; init; }

    public IReadOnlyList<SceneObject> EnabledWhenOccupied { get; init; } = [];

    public IReadOnlyList<SceneObject> DisabledWhenOccupied { get; init; } = [];

    // It goes on listening while its own object is hidden, or nothing would bring that back.
    protected override void OnCreate()
    {
        _seat = Seat ?? Object.Find<AvatarSeat>();
        if (_seat is null)
            return;
        UpdateTargets(_seat.Occupied);
        _seat.OnOccupiedChanged += UpdateTargets;
    }

    protected override void OnDestroy() => _seat?.OnOccupiedChanged -= UpdateTargets;

    private void UpdateTargets(bool occupied)
    {
        foreach (var item in EnabledWhenOccupied)
            item.ActiveSelf = occupied;
        foreach (var item in DisabledWhenOccupied)
            item.ActiveSelf = !occupied;
        MVLogger.Log($"Seat {_seat!.Object.Name} occupied, SeatOccupancyActivator is now in effect.");
    }
}

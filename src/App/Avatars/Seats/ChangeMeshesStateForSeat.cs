/*
 * Hears of every avatar's seat changes and, for those of its own object, applies the states
 * configured for the new seat's kind.
 */
namespace Mirevo.Avatars.Seats;

/// <summary>Shows and hides parts of somebody by the kind of seat that they take.</summary>
public sealed class ChangeMeshesStateForSeat(params IReadOnlyList<ChangeMeshesStateForSeat.MeshState> meshesConfig) : Component
{
    public enum Seat
    {
        Sitting,
        Standing,
        Bed,
    }

    protected override void OnCreate() => EventsManager.Subscribe<AvatarMovedSeatEvent>(UpdateMeshes);

    protected override void OnDestroy() => EventsManager.Unsubscribe<AvatarMovedSeatEvent>(UpdateMeshes);

    private void UpdateMeshes(AvatarMovedSeatEvent moved)
    {
        if (moved.Avatar.Object != Object)
            return;
        // Standing wins if a seat is marked as both standing and bed; one with neither mark counts
        // as sitting.
        var kind = moved.Seat.StandingSeat ? Seat.Standing : moved.Seat.BedSeat ? Seat.Bed : Seat.Sitting;
        // Meshes without an entry for this kind keep the state that they had.
        foreach (var state in meshesConfig.Where(state => state.SeatType == kind))
            state.Mesh.ActiveSelf = state.Visible;
    }

    public readonly record struct MeshState(SceneObject Mesh, Seat SeatType, bool Visible);
}

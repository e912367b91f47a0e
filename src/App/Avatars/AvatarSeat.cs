namespace Mirevo.Avatars;

/// <summary>Where somebody can sit, stand or lie: at its object, looking along its z.</summary>
public sealed class AvatarSeat : Component
{
    public const float DefaultSeatHeight = 0.53f;

    /// <summary>Set where a room has several areas, whose seats share their ids.</summary>
    public SeatingArea Area { get; init; } = new("", "");

    public bool StandingSeat { get; init; }

    public bool BedSeat { get; init; }

    /// <summary>Metres above the object.</summary>
    public float SeatHeight { get; init; } = DefaultSeatHeight;
}

public sealed record SeatingArea(string SeatArea, string SeatID)
{
    public bool IsSame(string area, string id) =>
        SeatID.Equals(id, StringComparison.OrdinalIgnoreCase) && SeatArea.Equals(area, StringComparison.OrdinalIgnoreCase);
}

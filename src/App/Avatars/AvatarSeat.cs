using Mirevo.Avatars.Moves;

namespace Mirevo.Avatars;

/// <summary>Where somebody can sit, stand or lie: at its object, looking along its z.</summary>
public sealed class AvatarSeat : Component
{
    public const float DefaultSeatHeight = 0.53f;

    private bool _occupied;

    /// <summary>Somebody has come (true) or gone.</summary>
    public event Action<bool>? OnOccupiedChanged;

    /// <summary>Set where a room has several areas, whose seats share their ids.</summary>
    public SeatingArea Area { get; init; } = new("", "");

    public AvatarAnimationOverride AvatarAnimationOverride { get; init; }

    public bool StandingSeat { get; init; }

    public bool BedSeat { get; init; }

    /// <summary>Metres above the object.</summary>
    public float SeatHeight { get; init; } = DefaultSeatHeight;

    /// <summary>Where a mirror faces whoever is here.</summary>
    public Transform? MirrorLocation { get; init; }

    public bool Occupied
    {
        get => _occupied;
        set
        {
            if (_occupied == value)
                return;
            _occupied = value;
            OnOccupiedChanged?.Invoke(value);
        }
    }
}

public sealed record SeatingArea(string SeatArea, string SeatID)
{
    public bool IsSame(string area, string id) =>
        SeatID.Equals(id, StringComparison.OrdinalIgnoreCase) && SeatArea.Equals(area, StringComparison.OrdinalIgnoreCase);
}

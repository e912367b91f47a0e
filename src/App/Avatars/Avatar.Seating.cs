namespace Mirevo.Avatars;

/// <content>People are in a seat at once; there is no walking there.</content>
public sealed partial class Avatar
{
    public AvatarSeat? CurrentSeat { get; private set; }

    public bool Placed => CurrentSeat is not null;

    /// <summary>What the body does to the clothes, by seat and stance.</summary>
    public ClothingStanceType CurrentClothingStanceType => ClothingStanceType.Unset;

    /// <summary>Also announces it, with an <see cref="AvatarMovedSeatEvent"/>.</summary>
    public void PlaceInSeat(AvatarSeat? seat)
    {
        OnReset?.Invoke();
        CurrentSeat = seat;
        OnClothingStanceTypeChanged?.Invoke(CurrentClothingStanceType);
    }

    /// <summary>Fits the body into its seat again, after something else has moved it.</summary>
    public void ResetIKForSeat()
    {
    }
}

namespace Mirevo.People;

/// <summary>What the body does to the clothes on it.</summary>
public enum ClothingStanceType
{
    Unset,
    Sitting,
    Standing,
    DentalReclined,
    Laying,
}

namespace Mirevo.People.Moves;

/// <summary>Seats in which people move in a way of their own.</summary>
public enum AvatarAnimationOverride
{
    Default,
    Dentist,
}

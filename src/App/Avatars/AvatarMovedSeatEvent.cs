namespace Mirevo.Avatars;

/// <summary>Somebody has taken a seat, perhaps the one they had.</summary>
public sealed record AvatarMovedSeatEvent(Avatar Avatar, AvatarSeat Seat) : EventBase;

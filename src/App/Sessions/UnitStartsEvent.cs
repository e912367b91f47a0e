namespace Mirevo.Sessions;

/// <summary>The session of a unit is there, and its first step follows at once.</summary>
public sealed record UnitStartsEvent : EventBase;

namespace Mirevo.Sessions.Units;

/// <summary>A unit as the catalogue describes it.</summary>
public sealed record UnitInfo
{
    public required string ID { get; init; }
}

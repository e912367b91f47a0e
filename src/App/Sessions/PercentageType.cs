namespace Mirevo.Sessions;

/// <summary>How a checkpoint's percentage counts: it is the unit's progress there, or adds to it.</summary>
public enum PercentageType
{
    Absolute,
    Relative,
}

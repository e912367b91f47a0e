using Mirevo.Selection.Cards;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection;

/// <summary>What a large card of the menu offers.</summary>
public interface IOffer
{
    /// <summary>Has to be on this computer before it can be played. Null for a course.</summary>
    UnitInfo? Unit { get; }

    UnitDescription Describe();

    UnitState GetState();
}

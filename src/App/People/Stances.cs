namespace Mirevo.People;

/// <summary>How somebody sits, and from the seventh on, how they stand or lie.</summary>
public enum Stances
{
    NoChange = 0,
    Neutral = 1,
    Defensive = 2,
    Aggressive = 3,
    Engaged = 4,
    Depressed = 5,
    Unengaged = 6,
    Stand_Neutral = 7,
    Stand_Defensive = 8,
    Stand_Unengaged = 9,
    Stand_Confident = 10,
    Stand_Anxious = 11,
    Lay_Neutral = 12,
    Any = 99,
}

namespace Mirevo.Engine.UI;

/// <summary>Where things go that need less room than there is.</summary>
public enum Align
{
    Start,
    Centre,
    End,

    /// <summary>They take all the room.</summary>
    Stretch,
}

internal static class AlignExtensions
{
    public static float Offset(this Align align, float free) => align switch
    {
        Align.Centre => free / 2,
        Align.End => free,
        _ => 0,
    };
}

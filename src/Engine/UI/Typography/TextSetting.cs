using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Typography;

/// <summary>What happens to lines for which the height has no room.</summary>
public enum Overflow
{
    /// <summary>They show below the box.</summary>
    Show,

    /// <summary>They are left out, and "…" ends the last that shows.</summary>
    Ellipsis,

    /// <summary>They are left out, to go on in the next column or page.</summary>
    Cut,
}

/// <summary>How a text is set, and the room that it has in reference pixels.</summary>
public sealed record TextSetting(TypeStyle Style)
{
    /// <summary>Lines wrap here.</summary>
    public float Width { get; init; } = float.PositiveInfinity;

    public float Height { get; init; } = float.PositiveInfinity;

    public int MaxLines { get; init; } = int.MaxValue;

    public Overflow Overflow { get; init; }

    /// <summary>A short last line takes words from the one before. Not where somebody writes, or words would jump.</summary>
    public bool LeavesNoWordAlone { get; init; }

    public Align Align { get; init; }

    /// <summary>The interface reads from right to left, and the text stands on the right.</summary>
    public bool RightToLeft { get; init; }

    /// <summary>Nobody knows the language, so that each paragraph is read as its first letter says.</summary>
    public bool GoesByLetters { get; init; }
}

using SkiaSharp;

namespace Mirevo.Engine.UI.Typography;

/// <summary>What tags change about a stretch of text; the default changes nothing.</summary>
public readonly record struct SpanStyle
{
    /// <summary>Null is the colour of the whole text.</summary>
    public SKColor? Colour { get; init; }

    public bool Bold { get; init; }

    public bool Underlined { get; init; }

    /// <summary>Null is the size of the whole text.</summary>
    public TextLength? Size { get; init; }

    /// <summary>Where this stretch and the lines below it begin, from the start of the line.</summary>
    public TextLength Indent { get; init; }

    /// <summary>What a click on it reports.</summary>
    public string? Link { get; init; }
}

/// <summary>Reference pixels, or a part of something whole.</summary>
public readonly record struct TextLength(float Value, bool IsPart = false)
{
    public float Of(float whole) => IsPart ? Value * whole : Value;
}

/// <summary>A stretch of text in one style.</summary>
public readonly record struct TextSpan(string Text, SpanStyle Style);

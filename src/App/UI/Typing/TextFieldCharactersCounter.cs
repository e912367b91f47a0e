using System.Globalization;
using SkiaSharp;

namespace Mirevo.UI.Typing;

/// <summary>Tells how much can still be written into a field, or how much is too much.</summary>
public sealed class TextFieldCharactersCounter(TextField field, int maxCharactersLength, Text output)
{
    private const string ZeroWidthSpace = "\u200B";

    public SKColor DefaultColor { get; init; } = Palette.TextSoft;

    public SKColor WarningColor { get; init; } = Palette.Negative;

    /// <summary>Comes before the number.</summary>
    public string IntroString { get; init; } = "";

    /// <summary>What to do when the text is too long.</summary>
    public string TooLongString { get; init; } = "";

    /// <summary>Below 0 if there are too many. Pasted marks that nobody sees are taken out of the text.</summary>
    public int GetCharactersLeft()
    {
        if (field.Value.Contains(ZeroWidthSpace, StringComparison.Ordinal))
            field.SetQuietly(field.Value.Replace(ZeroWidthSpace, "", StringComparison.Ordinal));
        return maxCharactersLength - field.Value.Length;
    }

    public void DisplayCharactersLeftMessage()
    {
        int left = GetCharactersLeft();
        string message = $"{IntroString} {left.ToString(CultureInfo.InvariantCulture)}.";
        (output.Value, output.Colour) = left < 0 ? ($"{message} {TooLongString}", WarningColor) : (message, DefaultColor);
    }
}

using System.Globalization;
using System.Text;

namespace Mirevo.Engine.UI.Editing;

/// <summary>What a text field takes. Characters that it does not are left out as they are typed or pasted.</summary>
public enum TextKind
{
    Any,
    Name,
    Email,
    WholeNumber,

    /// <summary>Shows dots, and cannot be copied.</summary>
    Password,
}

internal static class TextKindExtensions
{
    /// <param name="isFirst">The character will begin the text.</param>
    public static bool Takes(this TextKind kind, Rune character, bool isFirst) => kind switch
    {
        TextKind.Name => Rune.IsLetter(character) || IsMark(character) || " '’-.·".Contains((char)character.Value),
        TextKind.Email => !Rune.IsWhiteSpace(character),
        TextKind.WholeNumber => character.Value is >= '0' and <= '9' || isFirst && character.Value == '-',
        _ => true,
    };

    /// <summary>An accent that is written after its letter.</summary>
    private static bool IsMark(Rune character) => Rune.GetUnicodeCategory(character)
        is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}

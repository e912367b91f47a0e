using System.Globalization;

namespace Mirevo.Core.Texts;

/// <summary>Small operations on texts. The files of this class each hold one kind.</summary>
public static partial class TextUtils
{
    /// <summary>The text with its first letter in upper case.</summary>
    public static string Capitalise(string input) =>
        WithFirst(input, static first => char.ToUpper(first, CultureInfo.CurrentCulture));

    /// <summary>The text with its first letter in lower case.</summary>
    public static string CamelCase(string input) =>
        WithFirst(input, static first => char.ToLower(first, CultureInfo.CurrentCulture));

    /// <summary>The same characters in a random order.</summary>
    public static string Shuffle(string text)
    {
        char[] characters = text.ToCharArray();
        Random.Shared.Shuffle(characters);
        return new string(characters);
    }

    private static string WithFirst(string input, Func<char, char> change)
    {
        ArgumentNullException.ThrowIfNull(input);
        if (input.Length == 0)
            throw new ArgumentException("input cannot be empty", nameof(input));
        return change(input[0]) + input[1..];
    }
}

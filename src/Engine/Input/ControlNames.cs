using System.Text;

namespace Mirevo.Engine.Input;

/// <summary>The names that bindings use for keys: "tab", "leftArrow", "1", "ö".</summary>
public static class ControlNames
{
    private const string Digit = "Digit";

    public static string PathOf(Key key) => $"<Keyboard>/{NameOf(key)}";

    public static string NameOf(Key key)
    {
        if (Enum.GetName(key) is not { } name)
            return Rune.TryCreate((uint)key, out var printed) ? printed.ToString() : $"{(uint)key}";
        return name.StartsWith(Digit, StringComparison.Ordinal) ? name[Digit.Length..] : CamelCase(name);
    }

    internal static Key? KeyOf(string name)
    {
        // Digits and keys such as "ö" are what they print; other names are those of the enum.
        if (Rune.TryGetRuneAt(name, 0, out var printed) && printed.Utf16SequenceLength == name.Length)
            return (Key)Rune.ToLowerInvariant(printed).Value;
        return Enum.TryParse<Key>(name, ignoreCase: true, out var key) ? key : null;
    }

    private static string CamelCase(string name) => char.ToLowerInvariant(name[0]) + name[1..];
}

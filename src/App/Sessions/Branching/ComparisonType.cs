using System.Globalization;

namespace Mirevo.Sessions.Branching;

/// <summary>How a value is compared with what the author gives.</summary>
public enum ComparisonType
{
    Equals,
    NotEqual,
    IsLesser,
    IsGreater,

    /// <summary>Looks at the value alone, like the next one.</summary>
    IsNullOrEmpty,
    IsNullOrWhitespace,
}

internal static class Comparison
{
    /// <returns>Null if numbers are to be compared, and one of the texts is none.</returns>
    public static bool? Compare(this ComparisonType type, string? value, string? other) => type switch
    {
        ComparisonType.Equals => value == other,
        ComparisonType.NotEqual => value != other,
        ComparisonType.IsLesser => ReadNumber(value) is { } one && ReadNumber(other) is { } two ? one < two : null,
        ComparisonType.IsGreater => Compare(ComparisonType.IsLesser, other, value),
        ComparisonType.IsNullOrEmpty => string.IsNullOrEmpty(value),
        ComparisonType.IsNullOrWhitespace => string.IsNullOrWhiteSpace(value),
        _ => null,
    };

    /// <summary>Authors write "2.5" in every country; learners may have typed "2,5".</summary>
    private static float? ReadNumber(string? text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number)
        || float.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out number)
            ? number
            : null;
}

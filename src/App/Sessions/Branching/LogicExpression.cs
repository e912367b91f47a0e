using System.Text.RegularExpressions;
using NCalc;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Branching;

/// <summary>
/// Such as "hasCar and not (isLate xor isTired)". A name stands for a text of the session's state: it is true unless that is
/// missing or "false". Names with blanks stand in square brackets.
/// </summary>
[JsonConverter(typeof(Converter))]
public sealed partial class LogicExpression
{
    private readonly string _text;

    public LogicExpression(string text)
    {
        // The parser knows "and", "or" and "not", but only a sign for this one.
        _text = ExclusiveOr().Replace(text, static match => match.Length == 3 ? "^" : match.Value);
        if (new Expression(_text) is { } expression && expression.HasErrors())
            throw new FormatException($"\"{text}\" is no logic expression: {expression.Error?.InnerException?.Message}");
    }

    public bool IsTrue(IReadOnlyDictionary<string, string?> state)
    {
        var expression = new Expression(_text);
        expression.EvaluateParameter += (name, value) =>
            value.Result = state.TryGetValue(name, out string? text) && text != "false";
        return Convert.ToBoolean(expression.Evaluate());
    }

    /// <summary>The word, or something longer in which it could stand: a text or a name in brackets.</summary>
    [GeneratedRegex(@"\bxor\b|'[^']*'|""[^""]*""|\[[^\]]*\]", RegexOptions.IgnoreCase, matchTimeoutMilliseconds: 1000)]
    private static partial Regex ExclusiveOr();

    private sealed class Converter : JsonConverter<LogicExpression>
    {
        public override bool CanWrite => false;

        public override LogicExpression ReadJson(
            JsonReader reader, Type objectType, LogicExpression? existing, bool hasExisting, JsonSerializer serializer)
        {
            try
            {
                return new LogicExpression((string?)reader.Value ?? "");
            }
            catch (FormatException error)
            {
                throw new JsonSerializationException(error.Message);
            }
        }

        public override void WriteJson(JsonWriter writer, LogicExpression? value, JsonSerializer serializer) =>
            throw new NotSupportedException();
    }
}

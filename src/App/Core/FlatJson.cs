/*
 * Turns named texts into a JSON object and back. Read checks that the text begins with an object,
 * then ReadObject walks it, calling itself for nested ones and adding to one shared list. Names
 * that occur twice stay twice.
 */
using System.Globalization;
using System.Text;
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Core;

/// <summary>Named texts as JSON: one flat object when written, nested ones as well when read.</summary>
internal static class FlatJson
{
    public static string Write(IEnumerable<KeyValuePair<string, string>> values)
    {
        var text = new StringBuilder("{").Append(Environment.NewLine);
        foreach (var (key, value) in values)
        {
            text.Append(JsonConvert.ToString(key)).Append(" : ").Append(JsonConvert.ToString(value));
            text.Append(',').Append(Environment.NewLine);
        }
        return text.Append('}').ToString();
    }

    /// <summary>The texts in order, names of nested objects joined by "/". Damaged text throws.</summary>
    public static List<KeyValuePair<string, string>> Read(string json)
    {
        var values = new List<KeyValuePair<string, string>>();
        // Without this a text that looks like a date would be parsed and come back in another
        // form.
        using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
        if (!reader.Read())
            return values;
        if (reader.TokenType != JsonToken.StartObject)
            throw new JsonReaderException("it does not begin with an object");
        ReadObject(reader, "", values);
        return values;
    }

    /// <summary>
    /// Expects the reader on an opening brace and leaves it on the matching closing one.
    /// {"a":{"b":1}} gives "a/b" with "1".
    /// </summary>
    private static void ReadObject(JsonTextReader reader, string prefix, List<KeyValuePair<string, string>> values)
    {
        while (reader.Read() && reader.TokenType != JsonToken.EndObject)
        {
            string key = prefix + reader.Value;
            reader.Read();
            switch (reader.TokenType)
            {
                case JsonToken.StartObject:
                    ReadObject(reader, key + "/", values);
                    break;
                case JsonToken.String or JsonToken.Integer or JsonToken.Float or JsonToken.Boolean:
                    // The invariant culture keeps 1.5 from becoming "1,5" under some system
                    // languages; true becomes "True".
                    values.Add(new(key, Convert.ToString(reader.Value, CultureInfo.InvariantCulture)!));
                    break;
                default:
                    Log.Warning("Json", $"\"{key}\" is skipped: a {reader.TokenType} is no value");
                    // Passes over a whole array, so that the loop goes on at the next name.
                    reader.Skip();
                    break;
            }
        }
        // The loop also ends when the text runs out before the closing brace.
        if (reader.TokenType != JsonToken.EndObject)
            throw new JsonReaderException("it ends in the middle");
    }
}

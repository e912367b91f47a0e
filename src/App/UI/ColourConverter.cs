/*
 * Turns a JSON value into a colour by way of Read, which throws for a name that ColorSwatch cannot
 * resolve.
 */
using Newtonsoft.Json;
using SkiaSharp;

namespace Mirevo.UI;

/// <summary>Reads colours by name (<see cref="ColorSwatch"/>) or as "#192E40".</summary>
internal sealed class ColourConverter : JsonConverter
{
    public override bool CanWrite => false;

    public override bool CanConvert(Type objectType) => (Nullable.GetUnderlyingType(objectType) ?? objectType) == typeof(SKColor);

    /// <summary>
    /// Null passes only for a nullable target, as a plain SKColor cannot hold it; there the value
    /// goes to Read like the rest.
    /// </summary>
    public override object? ReadJson(JsonReader reader, Type objectType, object? existing, JsonSerializer serializer) =>
        reader.TokenType == JsonToken.Null && objectType != typeof(SKColor) ? null : Read($"{reader.Value}");

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

    public static SKColor Read(string name) => ColorSwatch.Find(name) ?? throw new JsonSerializationException($"there is no colour \"{name}\"");
}

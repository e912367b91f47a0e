using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Sessions.Courses;

/// <summary>Reads texts by language; the backend sends a plain text where there is only an English one.</summary>
internal sealed class StringOrDictionaryConverter : JsonConverter<Dictionary<string, string>>
{
    public override bool CanWrite => false;

    public override Dictionary<string, string>? ReadJson(
        JsonReader reader, Type objectType, Dictionary<string, string>? existing, bool hasExisting, JsonSerializer serializer) =>
        JToken.ReadFrom(reader) switch
        {
            JValue { Type: JTokenType.String } text => new() { ["en"] = (string)text! },
            JObject texts => texts.ToObject<Dictionary<string, string>>(),
            _ => null,
        };

    public override void WriteJson(JsonWriter writer, Dictionary<string, string>? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}

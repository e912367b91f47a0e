using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Core.Content;

/// <summary>
/// A component that an authored file puts on an object, as it stands there. It is only read where it begins, so that a faulty
/// one takes nothing else of its file with it.
/// </summary>
[JsonConverter(typeof(Reader))]
public sealed class ComponentEntry(JToken json)
{
    public JToken Json => json;

    private sealed class Reader : JsonConverter<ComponentEntry>
    {
        public override bool CanWrite => false;

        public override ComponentEntry ReadJson(
            JsonReader reader, Type objectType, ComponentEntry? existing, bool hasExisting, JsonSerializer serializer) =>
            new(JToken.ReadFrom(reader));

        public override void WriteJson(JsonWriter writer, ComponentEntry? value, JsonSerializer serializer) =>
            throw new NotSupportedException();
    }
}

using Newtonsoft.Json;

namespace Mirevo.Engine.Packs.Assets;

/// <summary>References stand in records as text, and may leave out the name of the record's own pack.</summary>
public sealed class AssetReferenceConverter(string pack) : JsonConverter<AssetReference>
{
    public override AssetReference ReadJson(
        JsonReader reader, Type objectType, AssetReference existing, bool hasExisting, JsonSerializer serializer) =>
        reader.Value is string { Length: > 0 } text ? AssetReference.Parse(text, pack) : default;

    public override void WriteJson(JsonWriter writer, AssetReference value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}

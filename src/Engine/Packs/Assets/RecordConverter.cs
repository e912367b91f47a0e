/*
 * Fills record-typed properties while the serializer reads a pack's JSON. Text is parsed as a
 * reference and fetched from the library; an inline object goes through Make and is then populated
 * with the same serializer, so nested records come back here. The library also calls Make for a
 * file's outermost object.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Engine.Packs.Assets;

/// <summary>Reads a record within another: its reference, or the data itself.</summary>
internal sealed class RecordConverter(RecordLibrary library, string pack) : JsonConverter
{
    public override bool CanWrite => false;

    /// <summary>An empty record of the type that the data names, which it need not where only one is possible.</summary>
    public static DataRecord Make(JObject data, Type expected)
    {
        string name = (string?)data["type"] ?? expected.Name;
        // Taken out so that filling the record does not meet it as a property.
        data.Remove("type");
        var type = name == expected.Name
            ? expected
            : expected.Assembly.GetTypes().FirstOrDefault(type => type.Name == name && type.IsSubclassOf(expected));
        // Data without a type falls back to the expected one, which fails here if abstract.
        if (type is null or { IsAbstract: true })
            throw new JsonSerializationException($"\"{name}\" is no kind of {expected.Name}.");
        return (DataRecord)Activator.CreateInstance(type, nonPublic: true)!;
    }

    public override bool CanConvert(Type objectType) => objectType.IsAssignableTo(typeof(DataRecord));

    public override object? ReadJson(JsonReader reader, Type objectType, object? existing, JsonSerializer serializer)
    {
        string place = reader.Path;
        switch (JToken.ReadFrom(reader))
        {
            case { Type: JTokenType.String } text:
                // In a circle of references this may be a record still being filled.
                return library.Get(AssetReference.Parse((string)text!, pack), objectType);
            case JObject data:
                var record = Make(data, objectType);
                record.Origin = new AssetReference(pack, place);
                serializer.Populate(data.CreateReader(), record);
                return record;
            // JSON null ends here, as do numbers and arrays.
            default:
                return null;
        }
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}

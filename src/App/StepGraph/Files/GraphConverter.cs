using Newtonsoft.Json;

namespace Mirevo.StepGraph.Files;

/// <summary>Reads the name of another graph, whose file lies in the same folder. It is loaded when it first plays.</summary>
internal sealed class GraphConverter(string folder) : JsonConverter<Lazy<MVNodeGraph>>
{
    public override bool CanWrite => false;

    public override Lazy<MVNodeGraph> ReadJson(
        JsonReader reader, Type objectType, Lazy<MVNodeGraph>? existing, bool hasExisting, JsonSerializer serializer)
    {
        string path = Path.Combine(folder, $"{reader.Value}.json");
        if (!File.Exists(path))
            throw new JsonSerializationException($"There is no graph \"{reader.Value}\".");
        return new Lazy<MVNodeGraph>(() => GraphReader.Load(path, serializer));
    }

    public override void WriteJson(JsonWriter writer, Lazy<MVNodeGraph>? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}

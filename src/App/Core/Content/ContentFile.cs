using Mirevo.Engine.Hosting;
using Newtonsoft.Json;

namespace Mirevo.Core.Content;

/// <summary>Reads authored JSON files by their path below the content folder. One that is damaged throws.</summary>
public static class ContentFile
{
    public static T Read<T>(string name, params JsonConverter[] converters) => Read(name, text =>
    {
        using var reader = new JsonTextReader(new StringReader(text));
        return StrictContracts.MakeSerializer(converters).Deserialize<T>(reader) ?? throw new JsonSerializationException("It is empty.");
    });

    /// <summary>The texts in order, names of nested objects joined by "/".</summary>
    public static IReadOnlyList<KeyValuePair<string, string>> ReadTexts(string name) => Read(name, FlatJson.Read);

    private static T Read<T>(string name, Func<string, T> parse)
    {
        try
        {
            return parse(File.ReadAllText(ContentFolder.PathOf(name)));
        }
        catch (JsonException error)
        {
            throw new ContentException([new ContentFault(name, 0, error.Message)]);
        }
    }
}

using Mirevo.Engine.Hosting;
using Newtonsoft.Json;

namespace Mirevo.Core.Content;

/// <summary>Authored JSON files as the records that they describe.</summary>
public static class ContentFile
{
    /// <param name="name">Path below the content folder. Whatever is wrong in the file throws.</param>
    public static T Read<T>(string name)
    {
        using var reader = new JsonTextReader(File.OpenText(ContentFolder.PathOf(name)));
        return StrictContracts.MakeSerializer().Deserialize<T>(reader)
            ?? throw new JsonSerializationException($"{name} is empty.");
    }
}

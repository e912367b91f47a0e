using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Catalogues;
using Mirevo.StepGraph.Files;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Packs;

/// <summary>Makes the packs that units come in: each unit is one, rooms and people are others.</summary>
public static class UnitPacks
{
    /// <summary>Content that many units share. What the program brings of it is not downloaded.</summary>
    private static readonly string[] _shared = ["rooms", "people"];

    public static ContentPacks Make(string folder, IPackSource source)
    {
        var packs = new ContentPacks(folder, source);
        packs.Assets.AddLoader(static (path, _) => JsonConvert.DeserializeObject<JsonStringList>(File.ReadAllText(path)) ?? []);
        packs.Assets.Records.MakeSerializer = static path =>
        {
            string folder = Path.GetDirectoryName(path)!;
            return GraphReader.MakeSerializer(folder, new TermSourceConverter(folder));
        };
        foreach (string shared in _shared.Where(static name => Directory.Exists(ContentFolder.PathOf(name))))
            packs.Mount(shared, ContentFolder.PathOf(shared));
        return packs;
    }
}

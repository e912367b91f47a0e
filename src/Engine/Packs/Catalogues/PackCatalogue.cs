/*
 * Turns the catalogue's JSON into packs and back. Reading checks each pack and drops one that
 * fails, with a log entry, so a bad pack does not cost the others.
 */
using Newtonsoft.Json;

namespace Mirevo.Engine.Packs.Catalogues;

/// <summary>All packs that a source offers: its file catalogue.json.</summary>
public sealed record PackCatalogue
{
    public const string FileName = "catalogue.json";

    /// <summary>
    /// Null entries are dropped on assignment, so the checks and searches below never meet one.
    /// </summary>
    [JsonProperty("packs", Required = Required.Always)]
    public required IReadOnlyList<PackInfo> Packs { get; init => field = PackInfo.Whole(value); }

    /// <summary>Leaves out packs that could write where they must not.</summary>
    public static PackCatalogue Read(string json)
    {
        var read = JsonConvert.DeserializeObject<PackCatalogue>(json)
            ?? throw new JsonSerializationException("The catalogue is empty.");
        return read with { Packs = [.. read.Packs.Where(IsSafe)] };
    }

    public string Write() => JsonConvert.SerializeObject(this, Formatting.Indented);

    /// <summary>
    /// Ids are compared with case; of two alike the first counts.
    /// </summary>
    public PackInfo? Find(string id) => Packs.FirstOrDefault(pack => pack.ID == id);

    private static bool IsSafe(PackInfo pack)
    {
        try
        {
            pack.Check();
            return true;
        }
        catch (PackException error)
        {
            Log.Error("Packs", error.Message);
            return false;
        }
    }
}

using Newtonsoft.Json;

namespace Mirevo.Engine.Packs.Assets;

/// <summary>
/// Authored data in a JSON file that names its type: {"type": "Script", ...}. A property of such a type takes the
/// reference of another file, whose one object all share, or the data itself.
/// </summary>
public abstract record DataRecord
{
    /// <summary>Where it stands, for the log: a file, or a place within one.</summary>
    [JsonIgnore]
    public AssetReference Origin { get; internal set; }
}

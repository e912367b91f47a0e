using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;
using Newtonsoft.Json;

namespace Mirevo.SceneStaging.Environments;

/// <summary>The rooms that customisations choose from by id: the file environments.json of the pack "rooms".</summary>
public sealed record EnvironmentBank : DataRecord
{
    public static AssetReference File { get; } = new("rooms", "environments.json");

    public List<EnvironmentEntry> EnvironmentInfos { get; init; } = [];

    /// <summary>Blanks around the name don't count. Invalid if there is none.</summary>
    public AssetReference GetSceneReference(string sceneName)
    {
        if (EnvironmentInfos.Find(entry => entry.ID == sceneName.Trim()) is { } found)
            return found.Scene;
        Log.Error("Rooms", $"Scene '{sceneName}' not found in EnvironmentBank.");
        return default;
    }

    public sealed record EnvironmentEntry
    {
        public required string ID { get; init; }

        [JsonProperty("scene")]
        public required AssetReference Scene { get; init; }

        public List<SceneArea> SceneAreas { get; init; } = [];
    }

    /// <summary>Part of a room with seats of its own.</summary>
    public sealed record SceneArea(string AreaID, List<string> ListOfSeats);
}

using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.SceneStaging.Screens;
using Mirevo.Voice.Surroundings;

namespace Mirevo.SceneStaging.Environments;

/// <summary>The rooms that customisations choose from by id: the file content/rooms/environments.json.</summary>
public sealed record EnvironmentBank
{
    public const string File = "rooms/environments.json";

    public static EnvironmentBank Current => World.Current.Services.Get<EnvironmentBank>();

    public List<EnvironmentEntry> EnvironmentInfos { get; init; } = [];

    public static EnvironmentBank Load() => ContentFile.Read<EnvironmentBank>(File);

    /// <summary>Blanks around the name don't count. Invalid if there is none.</summary>
    public AssetReference GetSceneReference(string sceneName)
    {
        if (EnvironmentInfos.Find(entry => entry.ID == sceneName.Trim()) is { } found)
            return found.SceneAddressableReference;
        Log.Error("Rooms", $"Scene '{sceneName}' not found in EnvironmentBank.");
        return default;
    }

    public sealed record EnvironmentEntry
    {
        public required string ID { get; init; }

        public List<SceneArea> SceneAreas { get; init; } = [];

        /// <summary>How voices sound between its walls.</summary>
        public RoomType RoomType { get; init; }

        /// <summary>Metres up to which voices keep their full volume; 0 for the usual.</summary>
        public float VoiceMinDistance { get; init; }

        /// <summary>Sounds for learners who practise with distractions, and the objects of the room that they come from.</summary>
        public Dictionary<string, string> Distractions { get; init; } = [];

        /// <summary>Screens whose content shows elsewhere, such as the notes for whoever speaks on a stage.</summary>
        public List<ScreenPlace> Screens { get; init; } = [];

        /// <summary>What lives in the room, in all units.</summary>
        public List<ComponentEntry> Components { get; init; } = [];

        public AssetReference SceneAddressableReference => new("rooms", $"{ID}.glb");
    }

    /// <summary>Part of a room with seats of its own.</summary>
    public sealed record SceneArea(string AreaID, List<string> ListOfSeats);
}

using Mirevo.Engine.Packs;
using Mirevo.Sessions.Scripts;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Units;

/// <summary>Who is where when a step begins.</summary>
public sealed record Staging
{
    private readonly Script? _startDirectionsScript;

    public enum StartingDirectionChoice
    {
        Script,

        /// <summary>The step's own directions.</summary>
        Node,
    }

    public AssetReference Scene { get; init; }

    /// <summary>A character each, or "character=remap".</summary>
    [JsonProperty("characters")]
    public string[] CharacterEntries { get; init; } = [];

    [JsonIgnore]
    public string[] Characters => [.. CharacterEntries.Select(static entry => entry.Split('=')[0])];

    [JsonIgnore]
    public int NumCharacters => CharacterEntries.Length;

    public string[] Seats { get; init; } = [];

    public string UserSeat { get; init; } = "UserSeat";

    public List<Prop> Props { get; init; } = [];

    public EnvironmentInfo? EnvironmentInfo { get; init; }

    public CharacterInfo[] CharacterInfo { get; init; } = [];

    public StartingDirectionChoice StartDirectionsChoice { get; init; }

    /// <summary>Reads in the learner's language.</summary>
    public Script? StartDirectionsScript
    {
        get => Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, _startDirectionsScript);
        init => _startDirectionsScript = value;
    }

    public List<AvatarDirection> StartAvatarDirection { get; init; } = [];

    public List<Trigger> StartTriggers { get; init; } = [];

    public CameraInstruction? StartCameraInstruction { get; init; }

    public bool ResetUserAvatar { get; init; }

    public bool PlayStagingSound { get; init; } = true;

    public bool FadeIn { get; init; } = true;

    /// <summary>Also when everybody is in place already.</summary>
    public bool AlwaysTriggered { get; init; }

    /// <summary>Fills the free seats with an audience.</summary>
    public bool SpawnCrowdAvatars { get; init; }

    /// <summary>The audience comes as it always does, whatever stands in <see cref="LODAvatarSystemSetupData"/>.</summary>
    public bool UseDefaultLODSetup { get; init; } = true;

    public LODAvatarSystemSetupData? LODAvatarSystemSetupData { get; init; }

    /// <summary>Empty without one.</summary>
    public string CharacterRemap(int index) => CharacterEntries[index].Split('=').ElementAtOrDefault(1) ?? "";
}

/// <summary>Something that is placed in the scene.</summary>
public sealed record Prop
{
    public string Prefab { get; init; } = "";

    public string Location { get; init; } = "";

    public string Owner { get; init; } = "";

    /// <summary>The scene object that holds it.</summary>
    public string Path { get; init; } = "";

    [JsonIgnore]
    public string Key => Path.Length > 0 ? Path : Prefab;
}

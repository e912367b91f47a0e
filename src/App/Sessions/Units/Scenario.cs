using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Packs.Assets;
using Mirevo.LanguageModel;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Steps;
using Mirevo.StepGraph;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Units;

/// <summary>What a unit plays with: the file scenario.json in its folder. Each time it is loaded it is new.</summary>
public sealed record Scenario : DataRecord
{
    /// <summary>That of the unit.</summary>
    [JsonIgnore]
    public string ID { get; internal set; } = "";

    /// <summary>Raised by the authors with each change that learners should know of.</summary>
    public string Version { get; init; } = "1";

    /// <summary>The unit's texts.</summary>
    public TermSource? Localisation { get; init; }

    public required Lazy<MVNodeGraph> Graph { get; init; }

    /// <summary>Who plays whom, for each language.</summary>
    public List<CastGroup> CastGroups { get; init; } = [];

    /// <summary>Makes everybody look at the learner for this share of the time, 0 to 1.</summary>
    public float? StareIntensity { get; init; }

    /// <summary>The same for single characters, who go first.</summary>
    public Dictionary<string, float> CharactersStareIntensity { get; init; } = [];

    /// <summary>The clothes that the learner may choose from.</summary>
    public string OutfitCategory { get; init; } = "";

    public CheckpointMenuType CheckpointMenuType { get; init; }

    /// <summary>Every checkpoint of the menu is open.</summary>
    public bool UnlockedCheckpoints { get; init; }

    public bool HighlightCurrentCheckpoint { get; init; }

    public List<LockedSettings> LockedSettings { get; init; } = [];

    public ScreenReaderBank? ScreenReaderBank { get; init; }

    /// <summary>From where the unit shows its rooms.</summary>
    public CameraDirectionBank? CameraDirectionBank { get; init; }

    public SlideBank? SlideBank { get; init; }

    /// <summary>What a screen shows when it is reset.</summary>
    public string DefaultSlideTemplate { get; init; } = "";

    /// <summary>Slides to present.</summary>
    public DisplayAssets? DisplayAssets { get; init; }

    public bool JournalAvailable { get; init; }

    public JournalBank? JournalBank { get; init; }

    /// <summary>The language model can look into what the learner said.</summary>
    public bool LlmAvailable { get; init; }

    public LLMRequestsData LlmRequestsData { get; init; } = new();

    /// <summary>What the unit adds to rooms, people and props while it plays.</summary>
    public List<ComponentEntry> Components { get; init; } = [];

    /// <summary>Written into every new session, in this order.</summary>
    public List<SerializableKeyValuePair> InitSessionState { get; init; } = [];

    private IEnumerable<CheckpointNode> Checkpoints => Graph.Value.Nodes.OfType<CheckpointNode>();

    /// <summary>That of the language, else the one for all languages, else the first.</summary>
    public CastGroup? GetCastGroupForLanguage(string languageCode)
    {
        if ((Find(languageCode) ?? Find("")) is { } found)
            return found;
        if (CastGroups.Count > 0)
            Log.Warning("Units", $"No cast group found for language code: {languageCode} - returning default");
        return CastGroups.FirstOrDefault();

        CastGroup? Find(string code) => CastGroups.Find(group => group.LanguageCode == code);
    }

    /// <summary>Who plays a character in the learner's language.</summary>
    public string? GetAvatarBankIDViaCharacterName(string name) => GetCastGroupForLanguage(AppSettings.CurrentLanguageCode)?
        .Cast.Find(member => member.Character.Equals(name, StringComparison.OrdinalIgnoreCase))?.BankID;

    /// <param name="ignoreNonMenuCheckpoints">Asks whether a menu has something to choose from.</param>
    public bool HasCheckpoints(bool ignoreNonMenuCheckpoints) => ignoreNonMenuCheckpoints
        ? Checkpoints.Count(static checkpoint => checkpoint.AppearsOnMenu) > 1
        : Checkpoints.Any();

    /// <summary>By their order ids, where 2 comes before 10.</summary>
    public List<CheckpointNode> GetOrderedCheckpointNodes(bool includeNotOnMenu) =>
    [
        .. Checkpoints
            .Where(node => node.AppearsOnMenu || (includeNotOnMenu && node.AppearsOnProgressionEvenIfNotOnMenu))
            .OrderBy(static node => node.OrderID.Length)
            .ThenBy(static node => node.OrderID, StringComparer.Ordinal),
    ];

    public CheckpointNode? FindCheckpoint(string? id) => Checkpoints.FirstOrDefault(checkpoint => checkpoint.ID == id);

    /// <summary>The next one on the menu that the learner may play; after the last one the first follows.</summary>
    public string? GetNextCheckpointInOrderedList(string currentCheckpointID)
    {
        var nodes = GetOrderedCheckpointNodes(includeNotOnMenu: false);
        int current = nodes.FindIndex(node => node.ID == currentCheckpointID);
        if (current < 0)
        {
            Log.Error("Units", "The provided checkpoint ID is not in the list.");
            return null;
        }
        string? next = nodes.Skip(current + 1).Concat(nodes.Take(current)).Select(static node => node.ID)
            .FirstOrDefault(id => UserProfileManager.Instance?.IsCheckpointAvailableToUser(ID, id) != false);
        if (next is null)
            Log.Warning("Units", "No available checkpoint found.");
        return next;
    }

    public CheckpointNode? GetSpecialStartButton() => Checkpoints.FirstOrDefault(static node => node.SpecialStartButton);

    public CheckpointNode? GetFinishButton() => Checkpoints.FirstOrDefault(static node => node.SpecialFinishCheckpoint);
}

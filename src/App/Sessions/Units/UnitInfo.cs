using Mirevo.Engine.Packs;

namespace Mirevo.Sessions.Units;

public enum UnitType
{
    Module = 0,
    Exercise = 1,
    Simulator = 2,
    Hidden = 3,
    Unknown = 99,
}

/// <summary>How a unit depends on the language model.</summary>
public enum LLMUsage
{
    None,
    Optional,
    Required,
}

/// <summary>What menus show of a unit before its content is here: the file unit.json in its folder.</summary>
public sealed class UnitInfo
{
    /// <summary>Where the file lies.</summary>
    public string Folder { get; internal set; } = "";

    /// <summary>Name of the folder. Sessions, progress and packs go by it.</summary>
    public string ID => Path.GetFileName(Folder);

    public UnitType Type { get; init; }

    /// <summary>Menus list units in this order, so that the easier ones come first; those without one come last.</summary>
    public int Place { get; init; } = int.MaxValue;

    /// <summary>By name and language, such as "name": {"en": "Small talk"}; they become terms below "manifest/" and the id.</summary>
    public Dictionary<string, Dictionary<string, string>> Texts { get; init; } = [];

    /// <summary>A file in the folder.</summary>
    public string PreviewImage { get; init; } = "picture.jpg";

    public string? PartnerLogo { get; init; }

    public bool CaptionsAvailable { get; init; }

    public LLMUsage LlmUsage { get; init; }

    /// <summary>Whoever has completed it may begin anew.</summary>
    public bool CanRestartUnit { get; init; }

    /// <summary>Teaches how to use the application.</summary>
    public bool IsOnboardingUnit { get; init; }

    /// <summary>Runs before this unit instead of the usual onboarding.</summary>
    public string OverrideDefaultOnboardingWith { get; init; } = "";

    /// <summary>Minutes.</summary>
    public int Duration { get; init; }

    /// <summary>A customisation chooses the scenes.</summary>
    public bool UsesDynamicStaging { get; init; }

    /// <summary>Scenes are fetched all the same.</summary>
    public bool UsesLegacyStaging { get; init; }

    public string[] SeriesID { get; init; } = [];

    public string[] Tags { get; init; } = [];

    /// <summary>Everybody who appears, in any language.</summary>
    public string[] CastAvatars { get; init; } = [];

    /// <summary>An audience fills the scene.</summary>
    public bool UsesLODAvatars { get; init; }

    /// <summary>The smallest and the largest audience.</summary>
    public Vector2 LodAvatarLoadingMinMax { get; init; } = new(10, 60);

    /// <summary>None stand for all that the application speaks.</summary>
    public string[] SupportedLocales { get; init; } = [];

    public AssetReference[] Scenes { get; init; } = [];

    /// <summary>Developers may report faults from within the unit.</summary>
    public bool FeedbackAvailable { get; init; }

    /// <summary>Where these reports go.</summary>
    public string EpicID { get; init; } = "3382";

    /// <summary>The unit's content while it is loaded.</summary>
    public Scenario? Scenario { get; internal set; }

    /// <summary>0 to 1, like the next two.</summary>
    public float ScenarioDownloadPercentage { get; internal set; }

    public float SceneDownloadPercentage { get; internal set; }

    public float AvatarDownloadPercentage { get; internal set; }

    /// <summary>It was here once, perhaps in an older version.</summary>
    public bool Downloaded { get; internal set; }

    public float DownloadPercentage =>
        (ScenarioDownloadPercentage + SceneDownloadPercentage + AvatarDownloadPercentage) / 3;

    public bool UpdateAvailable => Downloaded && DownloadPercentage == 0;

    public AssetReference ScenarioAddressable => new(ID, "scenario.json");

    public string PreviewImagePath => Path.Combine(Folder, PreviewImage);

    public bool IsDownloaded() => DownloadPercentage == 1;

    public bool IsDownloading() => DownloadPercentage is not (0 or 1);

    public void ResetDownloadStatus() =>
        ScenarioDownloadPercentage = SceneDownloadPercentage = AvatarDownloadPercentage = 0;

    public string GetDisplayName() => Localisation.GetText($"manifest/{ID}/name");

    public bool HasLanguage(string languageCode) => SupportedLocales.Length == 0 || SupportedLocales.Contains(languageCode);
}

using Mirevo.Sessions;

namespace Mirevo.SceneStaging.Slides;

public enum DocumentLocation
{
    /// <summary>A file of the learner.</summary>
    UserDocuments,

    /// <summary>Slides of the unit.</summary>
    DisplayAssets,
}

/// <summary>Slides that learners can present.</summary>
public sealed record Document
{
    private const string FileEnding = ".pdf";

    public DocumentLocation Location { get; init; }

    /// <summary>The id of the unit's slides, or the path of the learner's file: below their folder as long as it is not here yet.</summary>
    public string RetrieveID { get; set; } = "";

    /// <summary>When the learner added it, without anything but letters and digits; empty for what the backend does not have.</summary>
    public string UniqueID { get; init; } = "";

    public bool HasNotes { get; init; }

    /// <summary>Who can see it, as the backend says it.</summary>
    public string Visibility { get; init; } = "";

    public string Name { get; init; } = "";

    public string DisplayName
    {
        get
        {
            string name = Name.Length > 0 ? Name : Path.GetFileName(RetrieveID);
            return name.EndsWith(FileEnding, StringComparison.OrdinalIgnoreCase) ? name[..^FileEnding.Length] : name;
        }
    }

    /// <summary>What a choice stands for that was kept in a session. A file on this computer goes before slides of the same id.</summary>
    public static Document Find(string retrieveID)
    {
        var slides = ScenarioManager.Instance?.CurrentScenario?.DisplayAssets?.Get(retrieveID);
        return new Document
        {
            RetrieveID = retrieveID,
            HasNotes = slides is { HasSpeakerNotes: true },
            Location = slides?.GetPDFAssetForCurrentLocale() is not null && !File.Exists(retrieveID)
                ? DocumentLocation.DisplayAssets
                : DocumentLocation.UserDocuments,
        };
    }
}

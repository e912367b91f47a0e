using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Sessions.Units;

/// <summary>Slides that a unit brings along for learners to present.</summary>
public sealed record DisplayAssets : DataRecord
{
    public List<SlideDocument> SlideDocuments { get; init; } = [];

    public SlideDocument? Get(string id) => SlideDocuments.Find(document => document.ID == id);
}

public sealed record SlideDocument
{
    public string ID { get; init; } = "";

    /// <summary>The unit's terms have notes for each page.</summary>
    public bool HasSpeakerNotes { get; init; } = true;

    public List<SlideDocumentPerLanguage> PdfDocuments { get; init; } = [];

    /// <summary>Null if there are none in the learner's language.</summary>
    public AssetReference? GetPDFAssetForCurrentLocale() =>
        PdfDocuments.Find(static file => file.LanguageCode.Contains(AppSettings.CurrentLanguageCode, StringComparison.Ordinal))?.PdfAsset;
}

/// <param name="LanguageCode">Perhaps several, such as "en, en-US".</param>
public sealed record SlideDocumentPerLanguage(string LanguageCode, AssetReference PdfAsset);

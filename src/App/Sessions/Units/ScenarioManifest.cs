using Mirevo.Core.Content;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;
using Mirevo.Engine.Packs.Catalogues;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Sessions.Units;

/// <summary>The catalogue of all units that this application has: the folders of content/units.</summary>
public sealed record ScenarioManifest
{
    public const string Folder = "units";
    public const string CardFile = "unit.json";

    public enum FilterMode
    {
        /// <summary>Units of the series.</summary>
        Inclusive,

        /// <summary>Units that belong to other series, too.</summary>
        Exclusive,
    }

    public string DefaultOnboardingUnit { get; init; } = "onboarding";

    public IReadOnlyList<UnitInfo> Units { get; init; } = [];

    /// <summary>A unit that cannot be read is reported and left out.</summary>
    public static ScenarioManifest Load(string contentFolder)
    {
        string folder = Path.Combine(contentFolder, Folder);
        string[] units = Directory.Exists(folder) ? Directory.GetDirectories(folder) : [];
        return new() { Units = [.. units.Order(StringComparer.Ordinal).Select(ReadUnit).OfType<UnitInfo>().OrderBy(static unit => unit.Place)] };
    }

    public static IReadOnlyList<UnitInfo> GetUnitInfosForSeries(
        IEnumerable<UnitInfo> units, string seriesID, FilterMode filterMode) =>
        [.. units.Where(unit => unit.SeriesID.Any(id => (id == seriesID) == (filterMode == FilterMode.Inclusive)))];

    /// <summary>Those that a learner with these ids may play; "*" stands for all.</summary>
    public static IReadOnlyList<UnitInfo> GetUnitInfosForIDs(IReadOnlyList<UnitInfo> units, IReadOnlyCollection<string> ids) =>
        ExternalLaunch.Current.HasLaunchParameters
            ? units
            : [.. units.Where(unit => AvailableContent.Admits(ids, unit.ID))];

    /// <summary>An empty one if there is none.</summary>
    public static UnitInfo GetUnitInfoByID(IEnumerable<UnitInfo> units, string? id) =>
        units.FirstOrDefault(unit => unit.ID == id) ?? new UnitInfo();

    public static IReadOnlyList<UnitInfo> GetUnitInfosByType(IEnumerable<UnitInfo> units, UnitType unitType, bool checkLocked) =>
        WithoutMissingAI(units.Where(unit =>
            unit.Type == unitType && !(checkLocked && UserProfileManager.Instance?.IsUnitLocked(unit.ID) == true)));

    public static IReadOnlyList<UnitInfo> GetUnitInfosByKeyword(IEnumerable<UnitInfo> units, string keyword) =>
        [.. units.Where(unit => unit.Tags.Contains(keyword))];

    public static IReadOnlyList<string> GetUniqueSeriesIDsInUnitInfoList(IEnumerable<UnitInfo> modules) =>
        [.. modules.SelectMany(static unit => unit.SeriesID).Distinct()];

    /// <summary>Units with at least one of the tags; without tags, all.</summary>
    public static IReadOnlyList<UnitInfo> FilterUnitInfosByTags(
        IReadOnlyList<UnitInfo> unitInfos, IReadOnlyCollection<string>? tags) =>
        tags is null or { Count: 0 } ? unitInfos : [.. unitInfos.Where(unit => unit.Tags.Any(tags.Contains))];

    /// <summary>Leaves out what cannot be played while the language model is switched off.</summary>
    public static IReadOnlyList<UnitInfo> WithoutMissingAI(IEnumerable<UnitInfo> units) =>
        [.. units.Where(static unit => AppSettings.AIEnabled || unit.LlmUsage != LLMUsage.Required)];

    /// <param name="allowNullResult">False reports a missing unit.</param>
    public UnitInfo? GetUnitInfoWithID(string? unitID, bool allowNullResult)
    {
        var found = Units.FirstOrDefault(unit => unit.ID == unitID);
        if (found is null && !allowNullResult)
            Log.Warning("Units", $"There was no unit in the manifest with ID: {unitID}");
        return found;
    }

    /// <summary>The onboarding unit that runs before this one.</summary>
    public UnitInfo? GetOnboardingUnitFor(string moduleID)
    {
        string? own = GetUnitInfoWithID(moduleID, allowNullResult: true)?.OverrideDefaultOnboardingWith;
        return GetUnitInfoWithID(string.IsNullOrEmpty(own) ? DefaultOnboardingUnit : own, allowNullResult: false);
    }

    /// <summary>The terms by which menus know the units.</summary>
    public TermSource MakeTerms()
    {
        var terms = new TermSource("manifest");
        foreach (var unit in Units)
        {
            foreach (var (name, texts) in unit.Texts)
            {
                // What is written for one class has a name for all others, too.
                string usual = texts.GetValueOrDefault("en") ?? texts.Values.FirstOrDefault("");
                foreach (string language in Locales.GetSupportedLanguageCodes().Union(texts.Keys))
                    terms.Add(language, [new($"manifest/{unit.ID}/{name}", texts.GetValueOrDefault(language, usual))]);
            }
        }
        return terms;
    }

    private static UnitInfo? ReadUnit(string folder)
    {
        try
        {
            PackInfo.CheckName(Path.GetFileName(folder));
            var unit = ContentFile.Read<UnitInfo>(Path.Combine(folder, CardFile), new AssetReferenceConverter(""));
            unit.Folder = folder;
            return unit;
        }
        catch (Exception error) when (error is ContentException or IOException or PackException)
        {
            Log.Error("Units", $"{folder} is left out: {error.Message}");
            return null;
        }
    }
}

using Mirevo.Engine;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection;

/// <summary>Finds the modules that the learner may choose from.</summary>
internal static class UnitOffers
{
    private static ScenarioManager Units => ScenarioManager.Instance!;

    private static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    private static UserSessionConfig Config => Profile.UserSessionConfig;

    private static bool IsForClass => ContentTracker.Current.UserContentMode == ContentTracker.Mode.Class;

    /// <param name="seriesID">Empty for all modules.</param>
    public static IReadOnlyList<UnitOffer> GetModules(string seriesID)
    {
        if (IsForClass)
            return [.. GetAssigned(seriesID)];
        if (AppSettings.KioskMode)
            return [.. GetKioskUnit()];
        var units = seriesID.Length > 0 ? Units.GetUnlockedUnitsInSeries(seriesID) : Units.GetUnlockedUnits();
        return
        [
            .. units.Where(static unit => unit.Type == UnitType.Module)
                .OrderByDescending(static unit => unit.IsOnboardingUnit) // Whoever wants to see it again finds it first.
                .ThenByDescending(static unit => unit.SeriesID.Length > 0) // New learners begin where units build on each other.
                .Select(static unit => new UnitOffer(unit)),
        ];
    }

    /// <param name="checkLocked">Only those that are open to the learner.</param>
    /// <param name="skills">Those that train any of these; null or none for all.</param>
    public static IReadOnlyList<UnitOffer> GetUnits(UnitType type, bool checkLocked, IReadOnlyCollection<string>? skills = null)
    {
        var units = ScenarioManifest.GetUnitInfosByType(Units.Manifest.Units, type, checkLocked);
        return [.. ScenarioManifest.FilterUnitInfosByTags(units, skills ?? []).Select(static unit => new UnitOffer(unit))];
    }

    /// <summary>All modules together bear the name of the class, if there is one. A device for one unit greets its learner.</summary>
    public static string GetTitle(string seriesID)
    {
        if (seriesID.Length > 0)
            return Localisation.GetText($"manifest/{seriesID}/title");
        if (AppSettings.KioskMode)
            return Fill(string.IsNullOrEmpty(Profile.DisplayName) ? "dialog/kiosk/header" : "dialog/kiosk/headerWithName");
        return IsForClass && !string.IsNullOrEmpty(Config.ClassName)
            ? TextUtils.AsLiteral(Config.ClassName)
            : Localisation.GetText("manifest/default/title");
    }

    public static string GetDescription(int count)
    {
        if (count == 0)
            return Localisation.GetText("errors/noContent/text");
        return AppSettings.KioskMode
            ? Fill(string.IsNullOrEmpty(Config.ClassLearnerId) ? "dialog/joinClass/text" : "dialog/kiosk/text")
            : "";
    }

    private static string Fill(string term) => Localisation.GetText(term)
        .Replace("{userName}", TextUtils.AsLiteral(Profile.DisplayName ?? ""), StringComparison.Ordinal)
        .Replace("{className}", TextUtils.AsLiteral(Config.ClassName ?? ""), StringComparison.Ordinal);

    /// <summary>The one unit that the device was set up for, whatever its kind, perhaps as somebody has customised it.</summary>
    private static IEnumerable<UnitOffer> GetKioskUnit()
    {
        if (Config.CustomisedUnitAssignments.LastOrDefault() is { } assignment)
        {
            if (Units.GetUnitInfoByID(assignment.GetContentId() ?? "") is { } customised)
                yield return new UnitOffer(customised, assignment);
            yield break;
        }
        string? id = Keys.SessionContent.Value;
        if (Units.Manifest.GetUnitInfoWithID(id, allowNullResult: false) is { IsOnboardingUnit: false } unit)
            yield return new UnitOffer(unit);
    }

    private static IEnumerable<UnitOffer> GetAssigned(string seriesID)
    {
        foreach (var assignment in Config.ModuleAssignments)
        {
            if (assignment.GetContentId() is not { Length: > 0 } id)
                continue;
            if (Units.GetUnitInfoByID(id) is not { } unit)
                Log.Warning("Menu", $"Could not find UnitInfo for assignment content ID: {id}");
            else if (seriesID.Length == 0 || unit.SeriesID.Contains(seriesID))
                yield return new UnitOffer(unit, assignment);
        }
    }
}

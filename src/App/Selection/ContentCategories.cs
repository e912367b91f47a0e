/*
 * Builds the cards of the first page from what the learner's session holds. Describe walks a fixed
 * list of categories, drops those whose panel is not found or whose count is zero, and turns the
 * rest into descriptions. Counts are taken anew at each call from the current session
 * configuration and the unit manifest, so both have to be there before the first call.
 */
using Mirevo.Engine.Hosting;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection;

/// <summary>The kinds of content that the first page offers.</summary>
internal static class ContentCategories
{
    /// <summary>From so many modules on they are shown by series.</summary>
    private const int ManyModules = 10;

    /// <summary>
    /// The cards keep this order.
    /// </summary>
    private static readonly PanelType[] _all =
        [PanelType.ModulesFlat, PanelType.Courses, PanelType.Exercises, PanelType.Simulators, PanelType.CustomisedUnits];

    private static UserSessionConfig Config => UserSessionConfig.Current!;

    /// <summary>Those that the learner has something of, and that have a panel.</summary>
    public static IReadOnlyList<CategoryDescription> Describe() =>
        [.. _all.Where(static category => PanelSetup.Find(GetNextPanel(category)) is not null && CountOf(category) > 0).Select(Describe)];

    /// <summary>
    /// With 9 modules the flat list opens, with 10 the series. Other categories lead to their own
    /// panel.
    /// </summary>
    public static PanelType GetNextPanel(PanelType category) =>
        category == PanelType.ModulesFlat && CountOf(category) >= ManyModules ? PanelType.Series : category;

    private static int CountOf(PanelType category) => category switch
    {
        PanelType.ModulesFlat => UnitOffers.GetModules("").Count,
        PanelType.Courses => Config.AvailableCourses.Count,
        PanelType.Exercises => CountUnits(UnitType.Exercise, checkLocked: false),
        PanelType.Simulators => CountUnits(UnitType.Simulator, checkLocked: true),
        PanelType.CustomisedUnits => Config.CustomisedUnitAssignments.Count(),
        _ => 0,
    };

    private static int CountUnits(UnitType type, bool checkLocked) =>
        ScenarioManifest.GetUnitInfosByType(ScenarioManager.Instance!.Manifest.Units, type, checkLocked).Count;

    private static CategoryDescription Describe(PanelType category)
    {
        // The enum's own name goes into terms and picture paths: Courses gives
        // dialog/content/category/courses/title and menu/courses.jpg. Renaming a PanelType member
        // therefore breaks both.
        string name = category.ToString().ToLowerInvariant();
        string term = $"dialog/content/category/{name}";
        int count = CountOf(category);
        // A count of 1 gives UNIT, 2 gives UNITS; courses use PATHWAY and PATHWAYS.
        string word = Localisation.GetText((category == PanelType.Courses ? "PATHWAY" : "UNIT") + (count == 1 ? "" : "S"));
        return new CategoryDescription(
            category,
            Localisation.GetText($"{term}/title"),
            $"{count} {word}",
            Localisation.GetText($"{term}/description"),
            ContentFolder.PathOf($"menu/{name}.jpg"));
    }
}

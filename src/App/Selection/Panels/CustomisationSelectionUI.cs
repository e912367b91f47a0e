/*
 * Lists the customisations of a simulator by group and title, in tabs and pages that TabbedPanel
 * fills. SetUp gives the title, the text for an empty list and the refresh button; Populate brings
 * the entries separately. A press gives back the chosen digest.
 */
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Customisations.Steps;

namespace Mirevo.Selection.Panels;

/// <summary>The situations in which a simulator can be played, six to a page.</summary>
public sealed class CustomisationSelectionUI : TabbedPanel<CustomisationDigest>
{
    private const string Terms = "dialog/content/customisations";
    private const string DefaultGroup = "user";
    private const int PerPage = 6;
    private const int PerRow = 3;
    private const float CardHeight = 178;

    /// <param name="title">Of the simulator.</param>
    public void SetUp(string title, Action refresh)
    {
        SetTitle(title, Localisation.GetText($"{Terms}/description"));
        SetEmptyText(Localisation.GetText($"{Terms}/empty"));
        // Each call adds another button, so SetUp is meant for one call per panel.
        Header.AddIconButton("refresh", "icons/refresh", refresh);
    }

    public void Populate(IReadOnlyList<CustomisationDigest> customisations)
    {
        // The group of the first entry leads, whatever its name; titles are then compared by the
        // rules of the current culture.
        string[] groups = [.. customisations.Select(GroupOf).Distinct()];
        var sorted = customisations
            .OrderBy(one => Array.IndexOf(groups, GroupOf(one)))
            .ThenBy(static one => one.Title(), StringComparer.CurrentCulture);
        Fill([.. sorted], GroupOf, PerPage, PerRow, (page, one) =>
            page.AddChild<CustomisationElementUI>().Sized(height: CardHeight).Populate(one, () => Select(one)));
    }

    private static string GroupOf(CustomisationDigest customisation) =>
        string.IsNullOrEmpty(customisation.Visibility) ? DefaultGroup : customisation.Visibility;
}

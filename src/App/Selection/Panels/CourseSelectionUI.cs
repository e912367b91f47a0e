/*
 * Sorts the courses by group, then by language and title, and leaves tabs and pages to the Fill of
 * TabbedPanel. GroupOf serves both the sorting and Fill, so the two agree on where a course
 * belongs. A press gives back the CourseOffer itself.
 */
using Mirevo.Selection.Cards;

namespace Mirevo.Selection.Panels;

/// <summary>Courses, three to a page.</summary>
public sealed class CourseSelectionUI : TabbedPanel<CourseOffer>
{
    private const string Terms = "dialog/content/courses";
    private const string DefaultGroup = "account";
    private const int PerPage = 3;
    private const int PerRow = 2;

    public void Populate(IReadOnlyList<CourseOffer> courses)
    {
        SetTitle(Localisation.GetText($"{Terms}/title"));
        SetEmptyText(Localisation.GetText("errors/noContent/text"));
        string language = AppSettings.CurrentLanguageCode;
        // Groups stand in the order in which they first occur in the given list. Within a group,
        // courses without a title in the current language come last and keep their given order,
        // since the sort is stable.
        string[] groups = [.. courses.Select(GroupOf).Distinct()];
        // Courses in the learner's language come first.
        var sorted = courses
            .OrderBy(course => Array.IndexOf(groups, GroupOf(course)))
            .ThenByDescending(course => course.Course.Title?.ContainsKey(language) == true)
            .ThenBy(course => course.Course.Title?.GetValueOrDefault(language) ?? "", StringComparer.Ordinal);
        Fill([.. sorted], GroupOf, PerPage, PerRow, (page, course) => page.AddSmallItem(
            new(course.Title, course.Summary, course.Image, course.Course.GetUserProgressViaLockedUnits(), course.Status),
            () => Select(course)));
    }

    /// <summary>Not every backend says for whom a course is: then whoever runs it has made it.</summary>
    private static string GroupOf(CourseOffer course) =>
        string.IsNullOrEmpty(course.Course.Visibility) ? DefaultGroup : course.Course.Visibility;
}

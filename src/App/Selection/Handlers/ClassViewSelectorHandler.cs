using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Customisations;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers what the learner's class has to do: units and courses, in the order in which they were set.</summary>
public sealed class ClassViewSelectorHandler : UnitSelectorHandler<ClassViewUI>
{
    private const string Terms = "dialog/content/classView";

    private IReadOnlyList<Assignment> _assignments = [];

    protected override Task<bool> Populate()
    {
        Panel.Corner.Populate(Menu);
        return base.Populate();
    }

    protected override IReadOnlyList<IOffer?> FindOffers()
    {
        _assignments = Profile.UserSessionConfig.AllAssignments;
        return [.. _assignments.Select(FindOffer)];
    }

    protected override (string Title, string Description) GetHeading()
    {
        string name = Profile.UserSessionConfig.ClassName ?? "";
        return (
            name.Length > 0 ? TextUtils.AsLiteral(name) : Localisation.GetText($"{Terms}/title"),
            Describe(Localisation.GetText($"{Terms}/description")));
    }

    protected override void Choose(UnitChoice choice)
    {
        if (Offers[choice.Number] is not CourseOffer offer)
        {
            base.Choose(choice);
            return;
        }
        if (!offer.CheckPlayable())
            return;
        (Selection.SelectedCourseID, Selection.SelectedAssignmentID) = (offer.Course.ID, _assignments[choice.Number].ID);
        Leave(PanelType.Units);
    }

    /// <returns>Null for kinds of tasks that this application does not have.</returns>
    private static IOffer? FindOffer(Assignment assignment)
    {
        if (assignment.IsPathwayAssignment)
        {
            var course = Profile.UserSessionConfig.GetCourseByAssignmentID(assignment.ID ?? "");
            return course is null ? new UnknownOffer() : new CourseOffer(course);
        }
        if (assignment is { IsModuleAssignment: false, IsRoleplayAssignment: false })
            return null;
        string? customisation = assignment.GetCustomisationId();
        bool isKnown = string.IsNullOrEmpty(customisation)
            || CustomisationsStorage.Current.GetCustomisationDigest(customisation) is not null;
        return isKnown && ScenarioManager.Instance!.GetUnitInfoByID(assignment.GetContentId() ?? "") is { } unit
            ? new UnitOffer(unit, assignment)
            : new UnknownOffer();
    }
}

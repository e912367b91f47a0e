using Mirevo.Selection.Panels;
using Mirevo.Sessions;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the learner's courses.</summary>
public sealed class CourseSelectorHandler : SelectorHandler<CourseSelectionUI, CourseOffer>
{
    private static ContentTracker Selection => ContentTracker.Current;

    protected override Task<bool> Populate()
    {
        Panel.Populate([.. Profile.UserSessionConfig.AvailableCourses.Select(static course => new CourseOffer(course))]);
        return Task.FromResult(true);
    }

    protected override void Choose(CourseOffer choice)
    {
        if (!choice.CheckPlayable())
            return;
        (Selection.SelectedCourseID, Selection.SelectedAssignmentID) = (choice.Course.ID, choice.Course.AssignmentID);
        Leave(Data.NextPanel);
    }

    protected override void GoBack()
    {
        Selection.SelectedCourseID = Selection.SelectedAssignmentID = null;
        base.GoBack();
    }
}

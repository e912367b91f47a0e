using Mirevo.Core.Errors;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the units of the chosen course. The menu comes back here when one of them ends.</summary>
public sealed class CourseUnitSelectorHandler : SelectorHandler<CourseUnitSelectionUI, Unit>
{
    private const string SkipTerms = "dialog/content/units/skipLock";

    private Course _course = null!;

    private static ContentTracker Selection => ContentTracker.Current;

    protected override async Task<bool> Populate()
    {
        // A course can be set twice: then the assignment tells which one it is.
        var config = Profile.UserSessionConfig;
        var course = config.GetCourseByAssignmentID(Selection.SelectedAssignmentID ?? "")
            ?? config.GetCourseByID(Selection.SelectedCourseID ?? "");
        if (course is null || !new CourseOffer(course).CheckPlayable())
        {
            LeaveCourse();
            return false;
        }
        _course = course;
        if (!await FetchCustomisations())
        {
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.COURSE_CUSTOMISATIONS_DOWNLOAD_FAIL, "", LeaveCourse);
            return false;
        }
        Panel.Populate(new CourseOffer(course));
        return true;
    }

    protected override void Update()
    {
        foreach (var item in Panel.Items)
            item.Downloaded = Menu.Units.IsDownloading(item.UnitInfo) ? item.UnitInfo.DownloadPercentage : null;
    }

    protected override void Choose(Unit choice)
    {
        bool isSkipped = Profile.ModuleProgression.IsSkipped(choice.ContentId, choice.Id, _course.AssignmentID);
        bool isDone = Profile.ModuleProgression.HasCompleted(choice.ContentId, choice.Id, _course.AssignmentID);
        if (!isDone && (isSkipped || choice.LearnerSkippable))
            AskHowToGoOn(choice, isSkipped);
        else
            Menu.Run(GoOn(choice));
    }

    protected override void GoBack()
    {
        if (Selection.OpenCourseOverview)
            Menu.Run(AskToLeave());
        else
            LeaveCourse();
    }

    private async Task AskToLeave()
    {
        const string Terms = "dialog/leavePathway";
        if (!await Confirmation.Ask(SystemUIManager.UIType.Standard, $"{Terms}/title", $"{Terms}/description", "NO", "YES"))
            return;
        Close(() =>
        {
            Selection.OpenCourseOverview = false;
            Selection.ResetCourse();
            StepSequencer.Instance!.CurrentStep!.OnExit("skip");
        });
    }

    /// <summary>After a unit of the course, the menu has shown nothing else yet: then it begins with its first page.</summary>
    private void LeaveCourse()
    {
        bool isFirst = Selection.OpenCourseOverview;
        Selection.OpenCourseOverview = Selection.RestartUnit = false;
        Selection.ResetCourse();
        Leave(isFirst ? PanelType.None : Data.PreviousPanel);
    }

    private async Task<bool> FetchCustomisations()
    {
        string[] ids = [.. _course.Units!.Select(static unit => unit.CustomisationId).OfType<string>().Where(static id => id.Length > 0).Distinct()];
        if (ids.Length == 0)
            return true;
        UnitLoader.SetLoadingScreen(true);
        try
        {
            return await CustomisationsStorage.Current.FetchCustomisationsByIds(ids);
        }
        finally
        {
            UnitLoader.SetLoadingScreen(false);
        }
    }

    private void AskHowToGoOn(Unit unit, bool isSkipped)
    {
        string play = Localisation.GetText($"{SkipTerms}/playButton");
        string close = Localisation.GetText("CLOSE");
        string[] buttons = isSkipped ? [close, play] : [Localisation.GetText("SKIP"), close, play];
        string text = Localisation.GetText(isSkipped ? $"{SkipTerms}/descriptionWithoutSkip" : $"{SkipTerms}/description");
        var options = new PopupOptions(
            Panel.Items.First(item => item.Unit == unit).Title, text, buttons[0], buttons[1], buttons.ElementAtOrDefault(2) ?? "");
        SystemUIManager.Show(SystemUIManager.UIType.FitText, options, callback: pressed =>
        {
            if (buttons[pressed] == play)
                Menu.Run(GoOn(unit));
            else if (!isSkipped && pressed == 0)
                Menu.Run(Skip(unit));
        });
    }

    /// <summary>Unless they have finished it on another computer meanwhile.</summary>
    private async Task Skip(Unit unit)
    {
        var screen = World.Services.Find<ILoadingScreen>();
        screen?.ShowLoading(Localisation.GetText("loading/title"), Localisation.GetText("loading/menu"));
        await UserProfileManager.Instance!.CatchUpQuickly();
        screen?.HideLoading();
        if (!Profile.ModuleProgression.HasCompleted(unit.ContentId, unit.Id, _course.AssignmentID))
            Profile.ModuleProgression.SetSkipped(unit.ContentId!, unit.Id, _course.AssignmentID, isSkipped: true);
        foreach (var item in Panel.Items)
            item.UpdateStatus();
    }

    private async Task GoOn(Unit unit)
    {
        var info = CourseOffer.InfoOf(unit)!;
        if (!await Menu.Units.Prepare(info, unit.CustomisationId))
            return;
        // They may have left it out on another computer.
        if (Profile.ModuleProgression.IsSkipped(unit.ContentId, unit.Id, _course.AssignmentID))
            Profile.ModuleProgression.SetSkipped(unit.ContentId!, unit.Id, _course.AssignmentID, isSkipped: false);
        (Selection.SelectedUnitID, Selection.SelectedUniquePathwayUnitID) = (info.ID, unit.Id);
        Selection.SelectedCustomisationID = unit.CustomisationId;
        Selection.OpenCourseOverview = true;
        Leave(Data.NextPanel);
    }
}

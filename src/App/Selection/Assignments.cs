using Mirevo.Accounts;
using Mirevo.Backend.Client;
using Mirevo.Core.Launching;
using Mirevo.Sessions;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Selection;

/// <summary>Fetches what the learner's class or account gives them to do, and how far they are.</summary>
internal static class Assignments
{
    private static ContentTracker Selection => ContentTracker.Current;

    /// <summary>The device was started for one customisation of a unit.</summary>
    public static bool IsForCustomisation => !string.IsNullOrEmpty(ExternalLaunch.Current.Link.CustomisationId);

    /// <returns>False if something that the learner should have cannot be had.</returns>
    public static async Task<bool> Fetch()
    {
        var progress = UserProfileManager.Instance?.CatchUp() ?? Task.CompletedTask;
        bool isComplete = await FetchContent();
        await progress;
        return isComplete;
    }

    private static async Task<bool> FetchContent()
    {
        try
        {
            if (AppSettings.KioskMode && IsForCustomisation)
                await GetKioskCustomisationData();
            else if (Selection.UserContentMode == ContentTracker.Mode.Class)
                return await FetchForClass();
            else
                await FetchCourses();
            return true;
        }
        catch (RequestFailure)
        {
            return false; // It is for a newer application.
        }
    }

    private static async Task FetchCourses()
    {
        if (!Keys.HidePathways.Value)
            Selection.CourseRetrieved = await AssignmentsAPI.GetCoursesAssignments();
    }

    /// <summary>Gives the learner the customisation as if a class had set it.</summary>
    private static async Task GetKioskCustomisationData()
    {
        var link = ExternalLaunch.Current.Link;
        string id = $"roleplay-kiosk-{link.CustomisationId}";
        if (!await CustomisationsStorage.Current.FetchCustomisationsByIds([link.CustomisationId!]))
        {
            MVLogger.Error("Menu", $"Failed to fetch customisation digest for ID: {link.CustomisationId}");
            return;
        }
        var assignments = UserSessionConfig.Current!.AllAssignments;
        assignments.RemoveAll(one => one.ID == id);
        var module = new AssignmentModule { ContentId = link.ModuleId, CustomisationId = link.CustomisationId };
        assignments.Add(new Assignment { ID = id, Type = "roleplay", Module = module });
    }

    /// <summary>With the variants of units that the class asks for.</summary>
    private static async Task<bool> FetchForClass()
    {
        await UserProfileManager.Instance!.CompleteConfigSession(); // First, as the assignments add to what the class may play.
        await AssignmentsAPI.GetClassAssignments(Selection.ClassID ?? "");
        string[] ids = [.. UserSessionConfig.Current!.CustomisedUnitAssignments.Select(static one => one.GetCustomisationId()!)];
        Selection.CourseRetrieved = ids.Length == 0 || await CustomisationsStorage.Current.FetchCustomisationsByIds(ids);
        return Selection.CourseRetrieved;
    }
}

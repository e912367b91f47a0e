using Mirevo.Accounts;
using Mirevo.Backend.Client;
using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Selection;

/// <summary>Fetches what the learner's class or account gives them to do.</summary>
internal static class Assignments
{
    private static ContentTracker Selection => ContentTracker.Current;

    /// <returns>False if something that the learner should have cannot be had.</returns>
    public static async Task<bool> Fetch()
    {
        try
        {
            return Selection.UserContentMode == ContentTracker.Mode.Class ? await FetchForClass() : await FetchCourses();
        }
        catch (RequestFailure)
        {
            return false; // It is for a newer application.
        }
    }

    private static async Task<bool> FetchCourses()
    {
        if (!Keys.HidePathways.Value)
            Selection.CourseRetrieved = await AssignmentsAPI.GetCoursesAssignments();
        return true;
    }

    /// <summary>With the variants of units that the class asks for.</summary>
    private static async Task<bool> FetchForClass()
    {
        await AssignmentsAPI.GetClassAssignments(Selection.ClassID ?? "");
        string[] ids = [.. UserSessionConfig.Current!.CustomisedUnitAssignments.Select(static one => one.GetCustomisationId()!)];
        Selection.CourseRetrieved = ids.Length == 0 || await CustomisationsStorage.Current.FetchCustomisationsByIds(ids);
        return Selection.CourseRetrieved;
    }
}

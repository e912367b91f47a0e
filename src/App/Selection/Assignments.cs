using Mirevo.Backend.Accounts;
using Mirevo.Backend.Client;
using Mirevo.Sessions.Customisations;

namespace Mirevo.Selection;

/// <summary>Fetches what the learner's class or account gives them to do.</summary>
internal static class Assignments
{
    private static ContentTracker Selection => ContentTracker.Current;

    /// <returns>False if the variants that the class asks for cannot be had.</returns>
    public static async Task<bool> Fetch()
    {
        if (Selection.UserContentMode != ContentTracker.Mode.Class)
        {
            if (!ConfigManager.GetBool(Keys.HidePathways))
                Selection.CourseRetrieved = await AssignmentsAPI.GetCoursesAssignments();
            return true;
        }
        await AssignmentsAPI.GetClassAssignments(Selection.ClassID ?? "");
        Selection.CourseRetrieved = await FetchVariants();
        return Selection.CourseRetrieved;
    }

    private static async Task<bool> FetchVariants()
    {
        string[] ids = [.. UserSessionConfig.Current!.CustomisedUnitAssignments.Select(static one => one.GetCustomisationId()!)];
        try
        {
            return ids.Length == 0 || await CustomisationsStorage.Current.FetchCustomisationsByIds(ids);
        }
        catch (RequestFailure)
        {
            return false; // They are for a newer application.
        }
    }
}

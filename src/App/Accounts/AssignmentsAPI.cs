using Mirevo.Backend.Client;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Accounts;

/// <summary>Fetches what a class or an account gives its learners to do. After a failure the old lists stay.</summary>
public static class AssignmentsAPI
{
    public static async Task<bool> GetClassAssignments(string classID)
    {
        string uri = $"classes/v3/{Uri.EscapeDataString(classID)}/assignments";
        if (await Get<Assignment>(uri) is not { } assignments)
            return false;
        UserSessionConfig.Current?.SetCourses(assignments);
        return true;
    }

    public static async Task<bool> GetCoursesAssignments()
    {
        if (await Get<Course>("courses") is not { } courses)
            return false;
        UserSessionConfig.Current?.SetCourses(courses);
        return true;
    }

    /// <summary>Null entries in the backend's list are left out.</summary>
    private static async Task<T[]?> Get<T>(string uri) where T : class
    {
        var reply = await APIHelper.Get<APIDataWrapper<T?[]>>(uri, NetworkConnections.Service.Mirevo);
        return reply?.Data is { } entries ? [.. entries.OfType<T>()] : null;
    }
}

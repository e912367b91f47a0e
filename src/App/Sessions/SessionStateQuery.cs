using Mirevo.Sessions.Profiles;

namespace Mirevo.Sessions;

/// <summary>Values about the learner and their session that are not in its state.</summary>
public static class SessionStateQuery
{
    public const string Pathway = "pathwayName";
    public const string User = "userName";
    public const string Completed = "completeDate";

    public static bool Exists(string key) => key is Pathway or User or Completed;

    /// <summary>Null for a key or a value that there is not.</summary>
    public static string? Get(string key) => key switch
    {
        Pathway when UserSessionConfig.Current?.GetCourseByID(ContentTracker.Current.SelectedCourseID ?? "") is { } course =>
            Localisation.GetLocalised(course.Title),
        User => UserProfileManager.Instance?.UserProfile.DisplayName,
        // In the learner's own form of dates.
        Completed => ScenarioManager.Instance?.CurrentSession?.CompleteDateTime.ToString() ?? "",
        _ => null,
    };
}

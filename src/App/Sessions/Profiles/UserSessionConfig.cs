/*
 * Holds what a learner may play: a text of units and checkpoints, parsed on demand, and the
 * assignments and courses of their class. Only the members marked for JSON are stored with the
 * profile, so assignments and courses are empty after loading until SetCourses fills them.
 * SetCourses also adds the assigned units to the text, which is how they become available.
 */
using Mirevo.Sessions.Courses;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Profiles;

/// <summary>What the learner may play, and the class that says so.</summary>
[JsonObject(MemberSerialization.OptIn, NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed class UserSessionConfig
{
    /// <summary>
    /// Parsed at the first reading and kept until SetAvailableContent clears it.
    /// </summary>
    private OrderedDictionary<string, string[]>? _units;

    /// <summary>That of the current user.</summary>
    public static UserSessionConfig? Current => UserProfileManager.Instance?.UserProfile.UserSessionConfig;

    /// <summary>The user's membership in a class; empty without one.</summary>
    [JsonProperty]
    public string? ClassLearnerId { get; set; }

    /// <summary>
    /// While this is empty and ClassLearnerId is not, UserProfileManager.CompleteConfigSession asks
    /// the backend again.
    /// </summary>
    [JsonProperty]
    public string? ClassName { get; set; }

    /// <summary>As <see cref="AvailableContent"/> reads it.</summary>
    [JsonProperty]
    public string? AvailableModules { get; private set; }

    /// <summary>The one unit that the user's code is for; empty for none.</summary>
    [JsonProperty]
    public string? SingleModule { get; set; }

    [JsonProperty]
    public DataSharing? DataSharing { get; set; }

    public List<Course> AvailableCourses { get; private set; } = [];

    public List<Assignment> AllAssignments { get; private set; } = [];

    public IEnumerable<Assignment> ModuleAssignments => AllAssignments.Where(static one => one.IsModuleAssignment);

    public IEnumerable<Assignment> RoleplayAssignments => AllAssignments.Where(static one => one.IsRoleplayAssignment);

    public IEnumerable<Assignment> PathwayAssignments => AllAssignments.Where(static one => one.IsPathwayAssignment);

    /// <summary>Those that give a single unit.</summary>
    public IEnumerable<Assignment> UnitAssignments =>
        AllAssignments.Where(static one => one.IsModuleAssignment || one.IsRoleplayAssignment);

    public IEnumerable<Assignment> CustomisedUnitAssignments =>
        UnitAssignments.Where(static one => !string.IsNullOrEmpty(one.GetCustomisationId()));

    /// <summary>The checkpoints of each unit; none stand for all.</summary>
    public IReadOnlyDictionary<string, string[]> AvailableContentDictionary =>
        _units ??= AvailableContent.Parse(TextInForce());

    /// <summary>
    /// Text and parsed units must change together, so changes go through here.
    /// </summary>
    public void SetAvailableContent(string? modules)
    {
        AvailableModules = modules;
        _units = null;
    }

    /// <summary>
    /// The entry for everything is a single key, so the manifest is counted instead: with 12 units
    /// in it the result is 12, not 1. Without a ScenarioManager it is 0.
    /// </summary>
    public int GetAvailableModuleCount() => AvailableContentDictionary.ContainsKey(AvailableContent.Everything)
        ? ScenarioManager.Instance?.Manifest.Units.Count ?? 0
        : AvailableContentDictionary.Count;

    public void SetCourses(IReadOnlyList<Assignment> assignments)
    {
        // Comes first, because the filters below read this list.
        AllAssignments = [.. assignments];
        AvailableCourses = [.. PathwayAssignments.Select(static assignment => assignment.ToCourse())];
        // Assignments without a content id drop out here.
        string[] units = [.. UnitAssignments.Select(static one => one.GetContentId()).OfType<string>()];
        if (units.Length > 0)
            SetAvailableContent(AvailableContent.Add(AvailableModules, units));
    }

    /// <summary>Courses that no assignment gives.</summary>
    public void SetCourses(IEnumerable<Course> courses) =>
        AvailableCourses = [.. courses.Select(static course => course with { AssignmentID = null })];

    public Course? GetCourseByID(string courseID) => AvailableCourses.Find(course => course.ID == courseID);

    /// <summary>
    /// Finds nothing for courses set without assignments, as their AssignmentID is null.
    /// </summary>
    public Course? GetCourseByAssignmentID(string assignmentID) =>
        AvailableCourses.Find(course => course.AssignmentID == assignmentID);

    public Assignment? GetAssignmentByID(string assignmentID) =>
        AllAssignments.Find(assignment => assignment.ID == assignmentID);

    public Assignment? GetModuleAssignmentByContentID(string contentID) =>
        ModuleAssignments.FirstOrDefault(assignment => assignment.GetContentId() == contentID);

    /// <summary>
    /// Covers roleplays too, unlike the method above; if several assignments give the same unit,
    /// the first in the list wins.
    /// </summary>
    public Assignment? GetUnitAssignmentByContentID(string contentID) =>
        UnitAssignments.FirstOrDefault(assignment => assignment.GetContentId() == contentID);

    /// <summary>
    /// Null if no assignment gives the unit. Only the first match is asked, even if a later one is
    /// customised.
    /// </summary>
    public string? GetCustomisationIDForModule(string contentID) =>
        GetUnitAssignmentByContentID(contentID)?.GetCustomisationId();

    public bool HasAssignments() => AllAssignments.Count > 0;

    public int GetTotalAssignmentCount() => AllAssignments.Count;

    /// <summary>
    /// Anonymous users without a text of their own get the content of the settings: "a" and "b"
    /// become "a,b". The type asked for is that of the current user.
    /// </summary>
    private string? TextInForce() =>
        string.IsNullOrEmpty(AvailableModules) && UserProfileManager.Instance?.UserProfile.Type == UserProfile.UserType.Anon
            ? string.Join(',', AppSettings.Persistent.Content)
            : AvailableModules;
}

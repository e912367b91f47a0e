using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions;

/// <summary>What the learner has chosen to play, and whether for themselves or for a class.</summary>
public sealed class ContentTracker
{
    private Mode _mode;

    public enum Mode
    {
        Unknown,
        SelfServe,
        Class,
    }

    public static ContentTracker Current => Stay.OfLearner.Get<ContentTracker>();

    public string? SelectedSeriesID { get; set; }

    public string? SelectedCourseID { get; set; }

    /// <summary>What gave the learner the unit.</summary>
    public string? SelectedAssignmentID { get; set; }

    public string? SelectedUnitID { get; set; }

    /// <summary>The unit's entry in the course, where one unit can stand twice.</summary>
    public string? SelectedUniquePathwayUnitID { get; set; }

    public string? SelectedCustomisationID { get; set; }

    /// <summary>Where the unit begins.</summary>
    public CheckpointNode? SelectedCheckpoint { get; set; }

    /// <summary>The unit that is being prepared.</summary>
    public UnitInfo? CurrentUnitInfo { get; set; }

    /// <summary>The customisation was given when the application was started.</summary>
    public bool CustomisationPreselectedFromLaunchParam { get; set; }

    public bool RestartUnit { get; set; }

    /// <summary>The menus return to the course when its unit ends.</summary>
    public bool OpenCourseOverview { get; set; }

    /// <summary>Courses and assignments were fetched since the class changed.</summary>
    public bool CourseRetrieved { get; set; }

    /// <summary>The learner's own language while a unit is played in another one.</summary>
    public string? PreUnitLanguageCode { get; set; }

    /// <summary>The skills that the learner wants to train. They still apply after an exercise.</summary>
    public IReadOnlyList<string> ExerciseFilters { get; set; } = [];

    public bool IsPlayingCourse =>
        !string.IsNullOrEmpty(SelectedCourseID) && !string.IsNullOrEmpty(SelectedAssignmentID);

    /// <summary>Lasts beyond this run.</summary>
    public string? ClassID
    {
        get => Keys.ClassID.Value;
        set
        {
            CourseRetrieved = false;
            Keep(Keys.ClassID, value);
        }
    }

    /// <summary>Lasts beyond this run. Anonymous users choose for themselves.</summary>
    public Mode UserContentMode
    {
        get
        {
            if (_mode == Mode.Unknown)
                _mode = TryParseMode(Keys.ContentMode.Value);
            if (_mode == Mode.Unknown && UserProfileManager.Instance?.UserProfile.Type == UserProfile.UserType.Anon)
                _mode = Mode.SelfServe;
            return _mode;
        }
        set
        {
            _mode = value;
            Keep(Keys.ContentMode, value.ToString().ToLowerInvariant());
        }
    }

    public static Mode TryParseMode(string? modeString) =>
        Enum.TryParse(modeString, ignoreCase: true, out Mode mode) && Enum.IsDefined(mode) ? mode : Mode.Unknown;

    /// <summary>The mode and the class stay.</summary>
    public void ResetSelections()
    {
        SelectedSeriesID = SelectedCourseID = SelectedAssignmentID = SelectedUnitID = null;
        SelectedUniquePathwayUnitID = SelectedCustomisationID = null;
        SelectedCheckpoint = null;
        CurrentUnitInfo = null;
        CustomisationPreselectedFromLaunchParam = RestartUnit = CourseRetrieved = false;
    }

    /// <summary>Nothing of a course counts any more.</summary>
    public void ResetCourse() =>
        SelectedCourseID = SelectedAssignmentID = SelectedUnitID = SelectedUniquePathwayUnitID = null;

    private static void Keep(string key, string? value)
    {
        ConfigManager.Set(key, value, Layer.Persistent);
        ConfigManager.SavePersistent();
    }
}

using Mirevo.Engine;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Lets go of the unit: the application shows its course or, to guests, its menu. Otherwise it ends, or begins anew.</summary>
public sealed class ResetNode : StepNode
{
    private const string CourseOverview = "courseOverview";

    public bool QuitApp { get; set; }

    public override IEnumerable<string> Outputs => [];

    public override IEnumerable<string> OptionalOutputs => ["exit", "skip", CourseOverview];

    /// <summary>A new start would sign guests out, who may go on for as long as their time lasts.</summary>
    private static bool StaysForGuest => UserProfileManager.Instance?.UserProfile.Type == UserProfile.UserType.Guest
        && AppSettings.GetUsageMode() != UsageMode.Shared2;

    public override void OnEnter()
    {
        base.OnEnter();
        ScenarioManager.Instance?.UnloadCurrentSession();
        bool isGuest = !QuitApp && StaysForGuest;
        if (isGuest && !ContentTracker.Current.OpenCourseOverview)
            ContentTracker.Current.ResetSelections();
        if (isGuest || ContentTracker.Current.OpenCourseOverview)
        {
            ApplicationExtensions.StopUnitPlay();
            foreach (var screen in World.Current.Scenes.FindAll<WorldSpaceDisplayScreen>())
                screen.RestoreDisplay();
            OnExit(CourseOverview);
        }
        else if (QuitApp)
            ApplicationExtensions.Quit();
        else
            ApplicationRestart.Run();
    }
}

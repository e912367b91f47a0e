using Mirevo.Engine;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Lets go of the unit: the application shows its course, or else ends or begins anew.</summary>
public sealed class ResetNode : StepNode
{
    private const string CourseOverview = "courseOverview";

    public bool QuitApp { get; set; }

    public override IEnumerable<string> Outputs => [];

    public override IEnumerable<string> OptionalOutputs => ["exit", "skip", CourseOverview];

    public override void OnEnter()
    {
        base.OnEnter();
        ScenarioManager.Instance?.UnloadCurrentSession();
        if (ContentTracker.Current.OpenCourseOverview)
        {
            ApplicationExtensions.StopUnitPlay();
            if (World.Current.Scenes.FindObject(ControllerSpawnerNode.Controllers) is { } forgotten)
                Scenegraph.DestroyChildren(forgotten); // No step of the unit is left to take them away.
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

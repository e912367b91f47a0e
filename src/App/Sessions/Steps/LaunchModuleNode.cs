/*
 * Starts a unit from within a graph, either the one already set up or, with
 * OverWriteLaunchSettings, the one named by ModuleID. Launch has Prepare set up the latter, checks
 * that a session exists, passes the selected ids to the reporter, stops the menu music and hands
 * over to the manager.
 */
using Mirevo.Sessions.Packs;
using Mirevo.StepGraph;
using Mirevo.Voice.Sounds;

namespace Mirevo.Sessions.Steps;

/// <summary>Plays the prepared unit. The graph goes on from here when the unit has ended.</summary>
public sealed class LaunchModuleNode : StepNode
{
    private const float MusicFadeSeconds = 2;

    /// <summary>Plays the unit below whatever the learner has chosen, and prepares it first.</summary>
    public bool OverWriteLaunchSettings { get; set; }

    public string ModuleID { get; set; } = "";

    public override void OnEnter()
    {
        base.OnEnter();
        Visit.Run(Launch);
    }

    private async Task Launch(StepVisit visit)
    {
        var manager = ScenarioManager.Instance!;
        // Without the override Prepare is not called, so an earlier step must have created the
        // session; otherwise the check below halts the graph.
        bool canPlay = !OverWriteLaunchSettings || await Prepare(manager, visit.Token);
        if (!visit.Counts())
            return;
        if (!canPlay || manager.CurrentSession is null)
        {
            Halt($"cannot play module {ModuleID}.");
            return;
        }
        DashboardReporter.SetUnitMetadata("CUSTOMISATION_ID", ContentTracker.Current.SelectedCustomisationID ?? "");
        DashboardReporter.SetUnitMetadata("ASSIGNMENT_ID", ContentTracker.Current.SelectedAssignmentID ?? "");
        AudioController.Instance?.GetInstanceFor(UISounds.MenuBackgroundLoop)?.Stop(MusicFadeSeconds);
        await manager.LaunchModuleAsync();
    }

    /// <summary>
    /// False if the unit is unknown or cannot be made ready. The launch settings come before the
    /// session, as CreateOrResumeSession is not told which unit it is for.
    /// </summary>
    private async Task<bool> Prepare(ScenarioManager manager, CancellationToken token)
    {
        if (manager.Manifest.GetUnitInfoWithID(ModuleID, allowNullResult: false) is not { } unit)
            return false;
        manager.SetLaunchSettings(unit);
        if (!await AddressablesManager.Current.PrepareForPlayAsync(unit))
            return false;
        // Keeps a step that was cancelled meanwhile from creating a session.
        token.ThrowIfCancellationRequested();
        await manager.CreateOrResumeSession();
        return true;
    }
}

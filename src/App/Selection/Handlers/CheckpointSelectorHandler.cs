using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection.Handlers;

/// <summary>Lets the learner choose where the unit begins, if they have played some of it.</summary>
public sealed class CheckpointSelectorHandler : SelectorHandler<CheckpointSelectionUI, int>
{
    private CheckpointMenu _menu = null!;

    private static ContentTracker Selection => ContentTracker.Current;

    protected override Task<bool> Populate()
    {
        var unit = Selection.CurrentUnitInfo!;
        Menu.PlayAllCheckpoints = false; // Whoever comes back here chooses anew.
        if (!IsThereAChoice(unit))
        {
            Leave(Data.NextPanel, Data.PreviousPanel);
            return Task.FromResult(false);
        }
        ScenarioManager.Instance!.LoadUnitLocalisations(unit.Scenario!);
        _menu = new CheckpointMenu(unit);
        _menu.Fill(Panel);
        if (unit.Scenario!.CheckpointMenuType == CheckpointMenuType.Modular)
            AddWays(unit.Scenario);
        return Task.FromResult(true);
    }

    protected override void Choose(int checkpoint) => _menu.Choose(checkpoint, GoOn);

    private static bool IsThereAChoice(UnitInfo unit)
    {
        bool hasStarted = !unit.IsOnboardingUnit && Profile.ModuleProgression.HasStarted(
            unit.ID, Selection.SelectedUniquePathwayUnitID, Selection.SelectedAssignmentID);
        return unit.Scenario!.HasCheckpoints(ignoreNonMenuCheckpoints: true)
            && !Selection.RestartUnit
            && (hasStarted || unit.Scenario.UnlockedCheckpoints);
    }

    private void AddWays(Scenario scenario)
    {
        var all = Panel.AddWay("play_arrow", Localisation.GetText("checkpointButtons/playAll"), () =>
        {
            Menu.PlayAllCheckpoints = true;
            GoOn(_menu.First);
        });
        all.IsInteractable = !Keys.VoiceAlternativeInput.Value;
        if (scenario.GetSpecialStartButton() is not { } special)
            return;
        var shorter = Panel.AddWay("timer", Localisation.GetText("checkpointButtons/special"), () => CheckpointMenu.Choose(special, GoOn));
        shorter.IsInteractable = UserProfileManager.Instance!.IsCheckpointAvailableToUser(scenario.ID, special.ID);
    }

    private void GoOn(CheckpointNode checkpoint)
    {
        Selection.SelectedCheckpoint = checkpoint;
        Leave(Data.NextPanel, PanelType.Checkpoints);
    }
}

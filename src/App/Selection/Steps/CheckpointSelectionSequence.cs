using System.Collections;
using Mirevo.Menus;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection.Steps;

/// <summary>Shows the checkpoints of the unit that plays; the unit goes on at the chosen one.</summary>
public sealed class CheckpointSelectionSequence : PanelSequence<CheckpointSelectionUI, int>
{
    private CheckpointNode? _chosen;

    /// <summary>The learner may also go on from here.</summary>
    public bool ShowCloseButton { get; set; }

    protected override IEnumerator TimelineCR()
    {
        MenuActions.SetSoftPauseState(true);
        var unit = ScenarioManager.Instance!.CurrentUnitInfo!;
        var menu = new CheckpointMenu(unit);
        menu.Fill(Panel);
        Panel.OnSelection(number => menu.Choose(number, GoOnFrom));
        if (ShowCloseButton)
            Panel.OnCancel(GoBack);
        if (unit.Scenario!.CheckpointMenuType == CheckpointMenuType.Modular)
            AddWays(unit.Scenario);
        yield return AskCR();
        yield return CloseCR();
        MenuActions.SetSoftPauseState(false);
        if (_chosen is not null)
            CheckpointMenu.PlayFrom(_chosen);
    }

    private void AddWays(Scenario scenario)
    {
        var goOn = Panel.AddWay("play_arrow", Localisation.GetText("checkpointButtons/continue"), GoBack);
        goOn.IsInteractable = !ConfigManager.GetBool(Keys.VoiceAlternativeInput);
        if (scenario.GetFinishButton() is { } finish)
            Panel.AddWay("flag", Localisation.GetText("checkpointButtons/finish"), () => CheckpointMenu.Choose(finish, GoOnFrom));
    }

    private void GoOnFrom(CheckpointNode checkpoint)
    {
        _chosen = checkpoint;
        Answer(default);
    }
}

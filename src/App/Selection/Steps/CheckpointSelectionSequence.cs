using System.Collections;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Steps;

namespace Mirevo.Selection.Steps;

/// <summary>Shows the checkpoints of the unit that plays; the unit goes on at the chosen one.</summary>
public sealed class CheckpointSelectionSequence : PanelSequence<CheckpointSelectionUI, int>
{
    private CheckpointNode? _chosen;

    /// <summary>The learner may also go on from here.</summary>
    public bool ShowCloseButton { get; set; }

    protected override IEnumerator TimelineCR()
    {
        var hold = Object.Add<PauseHold>();
        yield return ChooseCR();
        hold.DestroyNow();
        if (_chosen is not null)
            CheckpointMenu.PlayFrom(_chosen);
    }

    private IEnumerator ChooseCR()
    {
        var menu = new CheckpointMenu(ScenarioManager.Instance!.CurrentUnitInfo!);
        menu.Fill(Panel);
        Panel.OnSelection(number => menu.Choose(number, GoOnFrom));
        if (ShowCloseButton)
            Panel.OnCancel(GoBack);
        menu.AddWays(Panel, GoBack, GoOnFrom);
        yield return AskCR();
        yield return CloseCR();
    }

    private void GoOnFrom(CheckpointNode checkpoint)
    {
        _chosen = checkpoint;
        Answer(default);
    }
}

using Mirevo.Selection;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Steps;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Lets the learner jump to another checkpoint of the unit that plays.</summary>
internal sealed class CheckpointPopup : PopupUI
{
    protected override void Build()
    {
        base.Build();
        this.Fill();
        Object.Add<Background>().Surface = new Surface(Palette.PanelSolid, 0); // Whatever page the step shows must not shine through.
        Layer = Layers.Application;
    }

    protected override void OnStart()
    {
        var panel = this.AddChild<CheckpointSelectionUI>();
        panel.LeaveCornerFree(0);
        var menu = new CheckpointMenu(ScenarioManager.Instance!.CurrentUnitInfo!);
        menu.Fill(panel);
        menu.AddWays(panel, () => Hide(), PlayFrom);
        panel.OnSelection(number => menu.Choose(number, PlayFrom));
        panel.OnCancel(() => Hide());
        panel.Show();
    }

    private void PlayFrom(CheckpointNode checkpoint) => Hide(() => CheckpointMenu.PlayFrom(checkpoint));
}

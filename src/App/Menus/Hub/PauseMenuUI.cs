using Mirevo.Sessions;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>The menu of those who wear a headset: the same ways as those that fold out on a screen.</summary>
public sealed class PauseMenuUI : DialogUI
{
    private const float Width = 304;

    private Column _ways = null!;

    /// <summary>Whoever shows the menu takes the learner back first, and then the chosen way.</summary>
    public bool WaitsForReturn { get; set; }

    public MenuWay? ChosenWay { get; private set; }

    public static PauseMenuUI Make(DialogStage stage)
    {
        var dialog = stage.AddDialog<PauseMenuUI>("Menu", Width);
        dialog.Layer = Layers.Application;
        dialog.AddText(TitleText(), TypeStyle.Title);
        dialog.AddCloseButton();
        dialog.OnSelection(_ =>
        {
            if (!dialog.WaitsForReturn)
                dialog.Hide();
        });
        dialog._ways = dialog.AddColumn(Space.Tiny, new Edges(0, Space.Small, 0, 0));
        return dialog;
    }

    public override void Show(Action? onComplete = null)
    {
        ChangeButtonsActiveState();
        base.Show(onComplete);
    }

    private static string TitleText() => ApplicationUI.InsideContent && ScenarioManager.Instance?.CurrentUnitInfo is { } unit
        ? unit.GetDisplayName()
        : Localisation.GetText("menu/title");

    private void ChangeButtonsActiveState()
    {
        Scenegraph.DestroyImmediateChildren(_ways.Object);
        bool canPause = World.Services.Get<SettingsState>().SoftPauseAllowed; // The menu itself holds the flow by now.
        foreach (var way in MenuWay.FindAll().Where(static way => way.IsInHeadset))
        {
            _ways.AddButton(Localisation.GetText(way.Term), () => Go(way), icon: way.Icon).IsInteractable =
                way.CanBeTaken() && (canPause || !way.NeedsPause);
        }
    }

    /// <summary>The hub replaces this one by another panel; anything else waits until this has gone.</summary>
    private void Go(MenuWay way)
    {
        if (WaitsForReturn)
        {
            ChosenWay = way;
            ButtonClicked(0);
        }
        else if (way.Panel is not null)
            way.Go();
        else
            Hide(way.Go);
    }
}

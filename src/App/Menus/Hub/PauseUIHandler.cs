/*
 * Builds the dialog of a hard pause: a row of cards that lead elsewhere, and a button to resume. A
 * card hides the dialog and starts its action, which opens the HardPause panel again when the
 * learner returns. Resuming is a selection like any other, and each selection closes the open
 * panel through ApplicationUI.
 */
using Mirevo.SceneStaging.Screens;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Shows that everything stands still, and what one can do meanwhile.</summary>
public sealed class PauseUIHandler : DialogUI
{
    private const float Width = 464;
    private const float CardHeight = 84;

    private Row _cards = null!;

    public static PauseUIHandler Make(DialogStage stage)
    {
        var dialog = stage.AddDialog<PauseUIHandler>("Pause", Width);
        dialog.Layer = Layers.Application;
        dialog.Object.Add(new PauseHold { Kind = PauseHold.Kinds.Hard });
        dialog.AddTexts();
        dialog.SetLocalisedText(PopupUI.Header, "pause/title");
        dialog.SetLocalisedText(PopupUI.Body, "pause/text");
        dialog.AddCloseButton();
        dialog._cards = dialog.AddRow(Metrics.Gutter);
        dialog._cards.Padding = new Edges(0, Space.Tiny);
        // The inner callback runs when SafeSpaceUI has brought the learner back, and reopens the
        // pause.
        dialog.AddCard("chair", "pause/safeSpace", static () => SafeSpaceUI.Instance!.ActivateSafeSpace(
            static () => ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.HardPause)));
        // Checked once, while the dialog is built; without a screen there is no card for it.
        if (TVCloseUpUI.FindScreen() is not null)
        {
            dialog.AddCard("slideshow", "pause/closeUp", () =>
            {
                var closeUp = TVCloseUpUI.Make(stage);
                // The close-up carries a hard hold of its own, so the pause does not depend on
                // this dialog while that is hidden.
                closeUp.Object.Add(new PauseHold { Kind = PauseHold.Kinds.Hard });
                // However the close-up is hidden, it is destroyed first and the pause panel opened
                // after it.
                closeUp.OnHide = () =>
                {
                    closeUp.Object.Destroy();
                    ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.HardPause);
                };
                closeUp.Show();
            });
        }
        dialog.AddRow(align: Align.End).AddButton(
            Localisation.GetText("pause/resume"), () => dialog.ButtonClicked(0), ControlStyle.Primary, "play_arrow");
        // The number of the option is ignored, so the 0 from the resume button has no meaning of
        // its own here.
        dialog.OnSelection(static _ => ApplicationUI.Instance!.CloseCurrentlyOpenPanel());
        return dialog;
    }

    /// <summary>With a headset it stands straight before the learner, who would have to look down for the table.</summary>
    public override void Show(Action? onComplete = null)
    {
        base.Show(onComplete);
        if (AppSettings.Features.VR)
            Box.Pivot = new Vector2(0.5f);
    }

    /// <param name="go">Takes the learner somewhere, and opens the pause again when they come back.</param>
    private void AddCard(string icon, string term, Action go)
    {
        var card = _cards.AddButton(
            ControlStyle.Card,
            () =>
            {
                // No callback is passed to Hide, so the action starts at once and does not wait
                // for the dialog to be gone.
                Hide();
                go();
            }).Sized(height: CardHeight).Grow();
        var texts = card.AddColumn(Space.Tiny, Metrics.CardPadding).Fill();
        texts.AddIcon(icon, Metrics.IconLarge, Palette.TextSoft);
        texts.AddText(Localisation.GetText(term), TypeStyle.Label);
    }
}

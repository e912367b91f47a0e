/*
 * Builds a dialog with a single answer, whose text depends on whether speech is turned into text;
 * any selection hides it, and destroying it is left to the caller.
 */
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Explains what happens to what the learner says.</summary>
internal static class PrivacyInfo
{
    private const string Terms = "settings";

    /// <param name="isUnderstood">Speech is turned into text.</param>
    public static DialogUI Make(DialogStage stage, bool isUnderstood)
    {
        var dialog = stage.AddDialog<DialogUI>("Privacy");
        dialog.Layer = PopupUI.Layers.Application;
        dialog.AddLongTexts();
        dialog.AddAnswers();
        // With isUnderstood true the term is "settings/voiceRecognitionOn", otherwise
        // "settings/voiceRecognitionOff".
        string text = Localisation.GetText($"{Terms}/voiceRecognition{(isUnderstood ? "On" : "Off")}");
        dialog.Populate(
            Localisation.GetText($"{Terms}/privacy"), $"{text}<br><br>{Localisation.GetText($"{Terms}/moreInfo")}", Localisation.GetText("OK"));
        dialog.OnSelection(_ => dialog.Hide());
        return dialog;
    }
}

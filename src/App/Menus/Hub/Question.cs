using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>Asks before something ends.</summary>
internal static class Question
{
    private const int Leave = 0;

    /// <param name="term">The terms "title", "text", "leave" and "stay" lie below it.</param>
    /// <param name="leave">Called once the question has closed, if the learner is sure.</param>
    public static DialogUI Make(DialogStage stage, string term, Action leave)
    {
        var dialog = stage.AddDialog<DialogUI>(term);
        dialog.Layer = PopupUI.Layers.Application;
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.PopulateWithLocalisationIDs($"{term}/title", $"{term}/text", $"{term}/leave", $"{term}/stay");
        dialog.OnSelection(_ => dialog.Hide(() =>
        {
            if (dialog.SelectedOption == Leave)
                leave();
        }));
        return dialog;
    }
}

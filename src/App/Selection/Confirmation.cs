using Mirevo.UI;
using static Mirevo.UI.SystemUIManager;

namespace Mirevo.Selection;

/// <summary>Asks before the menu does something that the learner may not want.</summary>
internal static class Confirmation
{
    /// <summary>All texts are given by their terms. The button that goes on is the bright one.</summary>
    /// <returns>True if the learner wants it.</returns>
    public static async Task<bool> Ask(UIType popup, string title, string text, string no, string yes) =>
        await Ask(popup, title, text, [no, yes], no: 0) == 1;

    /// <summary>The same before something is lost: here the bright button keeps it.</summary>
    public static async Task<bool> AskBeforeLoss(UIType popup, string title, string text, string yes, string no) =>
        await Ask(popup, title, text, [yes, no], no: 1) == 0;

    private static Task<int> Ask(UIType popup, string title, string text, string[] buttons, int no)
    {
        var answer = new TaskCompletionSource<int>(TaskCreationOptions.RunContinuationsAsynchronously);
        var options = new PopupOptions(
            Localisation.GetText(title), Localisation.GetText(text), Localisation.GetText(buttons[0]), Localisation.GetText(buttons[1]))
        {
            WayOut = no,
        };
        Show(popup, options, callback: answer.SetResult);
        return answer.Task;
    }
}

using Mirevo.UI;
using static Mirevo.UI.SystemUIManager;

namespace Mirevo.Selection;

/// <summary>Asks before the menu does something that the learner may not want.</summary>
internal static class Confirmation
{
    private const int Yes = 1;

    /// <summary>All texts are given by their terms.</summary>
    /// <returns>True if the learner wants it.</returns>
    public static async Task<bool> Ask(UIType popup, string title, string text, string no, string yes)
    {
        var answer = new TaskCompletionSource<int>(TaskCreationOptions.RunContinuationsAsynchronously);
        var options = new PopupOptions(
            Localisation.GetText(title), Localisation.GetText(text), Localisation.GetText(no), Localisation.GetText(yes));
        Show(popup, options, callback: answer.SetResult);
        return await answer.Task == Yes;
    }
}

using Mirevo.Menus;

namespace Mirevo.UI;

/// <summary>A dialog that was made for one question. It is gone after the answer.</summary>
internal sealed class PopupRequest
{
    private bool _holdsFlow;

    /// <param name="callback">Gets the answer once the dialog has closed.</param>
    /// <param name="hardPaused">The answer ends the hard pause.</param>
    public PopupRequest(DialogUI dialog, PopupOptions options, Action<int>? callback = null, bool hardPaused = false)
    {
        Dialog = dialog;
        dialog.Populate(options.Title, options.Message, options.Button1, options.Button2, options.Button3);
        dialog.OnSelection(_ =>
        {
            dialog.OnSelection(null);
            if (hardPaused)
                MenuActions.SetHardPauseState(false);
            Close(() => callback?.Invoke(dialog.SelectedOption));
        });
    }

    public DialogUI Dialog { get; }

    /// <summary>Off before its time has come, and from the answer on.</summary>
    public bool IsWanted { get; set; } = true;

    /// <summary>Already when the answer is handed over.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Takes the soft pause, unless somebody else has it.</summary>
    public void HoldFlow()
    {
        _holdsFlow = !AppSettings.SoftPaused;
        AppSettings.SoftPaused = true;
    }

    public void ReleaseFlow()
    {
        AppSettings.SoftPaused &= !_holdsFlow;
        _holdsFlow = false;
    }

    public void Close(Action? onComplete = null)
    {
        IsWanted = false;
        ReleaseFlow();
        Dialog.Hide(() =>
        {
            IsOver = true;
            Dialog.Object.Destroy();
            onComplete?.Invoke();
        });
    }
}

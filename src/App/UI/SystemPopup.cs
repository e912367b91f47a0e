namespace Mirevo.UI;

/// <summary>One system popup, from the call that asks for it until it is gone.</summary>
internal sealed class SystemPopup(DialogUI dialog)
{
    private bool _holdsFlow;

    public DialogUI Dialog => dialog;

    /// <summary>Off before its delay is over, and from the answer on.</summary>
    public bool IsWanted { get; set; } = true;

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
        dialog.Hide(() =>
        {
            dialog.Object.Destroy();
            onComplete?.Invoke();
        });
    }
}

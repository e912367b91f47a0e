
namespace Mirevo.UI;

/// <summary>A dialog that was made for one question. It is gone after the answer.</summary>
internal sealed class PopupRequest
{
    private bool _isClosing;

    public PopupRequest(DialogUI dialog, PopupOptions options)
    {
        (Dialog, Options) = (dialog, options);
        dialog.Populate(options.Title, options.Message, options.Button1, options.Button2, options.Button3);
        int? way = options.WayOut ?? (options.Button2.Length + options.Button3.Length == 0 ? 0 : null);
        if (way == PopupOptions.Cross)
            dialog.AddCloseButton(PopupOptions.Cross);
        else
            dialog.Cross = way is { } number ? dialog.GetButton(number + 1)?.Get<Button>() : null;
        dialog.OnSelection(_ =>
        {
            dialog.OnSelection(null);
            Answer(dialog.SelectedOption);
        });
        options.Token.Register(() =>
        {
            if (dialog.Exists() && !_isClosing)
                Close();
        });
    }

    public DialogUI Dialog { get; }

    public PopupOptions Options { get; }

    /// <summary>Gets the number of the pressed button, from 0, once the dialog has closed.</summary>
    public Action<int>? Answered { get; set; }

    /// <summary>Off before its time has come, and from the answer on.</summary>
    public bool IsWanted { get; set; } = true;

    /// <summary>Already when the answer is handed over.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Somebody cannot go on before it is answered.</summary>
    public bool IsAwaited => Answered is not null && !_isClosing;

    /// <param name="option">The number of a button, from 0.</param>
    public void Answer(int option) => Close(() => Answered?.Invoke(option));

    public void Close(Action? onComplete = null)
    {
        (IsWanted, _isClosing) = (false, true);
        Dialog.Hide(() =>
        {
            IsOver = true;
            Dialog.Object.Destroy();
            onComplete?.Invoke();
        });
    }
}

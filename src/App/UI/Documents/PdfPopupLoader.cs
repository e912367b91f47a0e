namespace Mirevo.UI.Documents;

/// <summary>Opens a document from a dialog, which makes room for it meanwhile.</summary>
public sealed class PdfPopupLoader : Component
{
    public string PdfUrl { get; set; } = "";

    /// <summary>The application's own copy, for when there is no connection.</summary>
    public string? LocalFallbackAsset { get; set; }

    /// <param name="onHideAction">Called when the document is closed; without it, the dialog comes back.</param>
    public void LoadPdfPopup(Action? onHideAction = null)
    {
        var dialog = Object.FindInParents<DialogUI>();
        dialog?.Hide();
        CommonUIManager.Instance!.Show(new PopupOptions("", ""), PdfUrl, LocalFallbackAsset, _ =>
        {
            if (onHideAction is null)
                dialog?.Show();
            else
                onHideAction();
        });
    }
}

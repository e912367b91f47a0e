using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;

namespace Mirevo.UI.Documents;

/// <summary>A document in a popup, from the web or from the application's own content.</summary>
public sealed class PdfPopupUI : BoxComponent
{
    private const string FailedTerm = "dialog/document/notOpened";

    private PdfView _view = null!;
    private Spinner _spinner = null!;

    /// <param name="pdfUrl">Empty for none.</param>
    /// <param name="pdfAsset">A file such as "documents/terms.pdf" for when there is no connection; null for none.</param>
    public void OpenPdfPopup(string pdfUrl, string? pdfAsset = null) =>
        OpenAsync(pdfUrl, pdfAsset).Forget("Opening a document");

    protected override void Build()
    {
        _view = this.AddChild<PdfView>().Fill();
        _spinner = this.AddChild<Spinner>().Sized(Metrics.IconFeature, Metrics.IconFeature).Pin(Anchor.Centre);
    }

    private static async Task<PdfDocument?> LoadAsync(string url, string? asset)
    {
        if (url.Length == 0 && asset is null)
            MVLogger.Log("PdfPopupUI: Both PDF URL and Asset are null/empty", LogClassification.Error);
        if (url.Length > 0 && (AppSettings.Features.Internet || asset is null)
            && await TryAsync(PdfDocument.DownloadAsync(url)) is { } document)
        {
            return document;
        }
        return asset is null ? null : await TryAsync(PdfDocument.LoadAsync(ContentFolder.PathOf(asset)));
    }

    private static async Task<PdfDocument?> TryAsync(Task<PdfDocument> loading)
    {
        try
        {
            return await loading;
        }
        catch (Exception error) // Whatever the address or the file may hold.
        {
            MVLogger.Warning("Documents", $"A document could not be opened: {error.Message}");
            return null;
        }
    }

    private async Task OpenAsync(string url, string? asset)
    {
        var document = await LoadAsync(url, asset);
        if (!this.Exists())
            return;
        _spinner.Object.ActiveSelf = false;
        if (document is not null)
            _view.Open(document);
        else
            this.AddText(Localisation.GetText(FailedTerm), colour: Palette.TextSoft).Pin(Anchor.Centre);
    }
}

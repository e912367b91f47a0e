using Mirevo.Engine.Hosting;
using PDFtoImage;
using SkiaSharp;
using UglyToad.PdfPig.DocumentLayoutAnalysis.TextExtractor;

#pragma warning disable CA1416 // The library knows every system that the application runs on.

namespace Mirevo.UI.Documents;

/// <summary>A PDF file, whose pages become pictures in the background.</summary>
public sealed class PdfDocument
{
    private const int MostBytes = 100_000_000;

    /// <summary>Of a side of a picture, in pixels. Pages can have any size.</summary>
    private const float LongestSide = 4096;

    private readonly byte[] _content;

    private PdfDocument(byte[] content, int pageCount) => (_content, PageCount) = (content, pageCount);

    public int PageCount { get; }

    public static async Task<PdfDocument> LoadAsync(string path) => await ReadAsync(await File.ReadAllBytesAsync(path));

    public static async Task<PdfDocument> DownloadAsync(string url)
    {
        using var client = new HttpClient(WebAccess.MakeHandler())
        {
            MaxResponseContentBufferSize = MostBytes,
            Timeout = TimeSpan.FromSeconds(60),
        };
        return await ReadAsync(await client.GetByteArrayAsync(new Uri(url)));
    }

    public static PdfDocument Read(byte[] content) => new(content, Conversion.GetPageCount(content));

    /// <param name="page">From 0.</param>
    /// <param name="width">Pixels; fewer for a page that would be too high.</param>
    public Task<SKImage> DrawAsync(int page, int width) => Task.Run(() =>
    {
        var size = Conversion.GetPageSize(_content, page);
        width = Math.Max(1, (int)Math.Min(width, LongestSide * Math.Min(1, size.Width / size.Height)));
        using var bitmap = Conversion.ToImage(_content, page, options: new RenderOptions(Width: width, WithAspectRatio: true));
        return SKImage.FromBitmap(bitmap);
    });

    /// <summary>What stands on a page, in reading order; nothing for one that was scanned.</summary>
    /// <param name="page">From 0.</param>
    public Task<string> ReadTextAsync(int page) => Task.Run(() =>
    {
        using var document = UglyToad.PdfPig.PdfDocument.Open(_content);
        return ContentOrderTextExtractor.GetText(document.GetPage(page + 1));
    });

    private static Task<PdfDocument> ReadAsync(byte[] content) =>
        Task.Run(() => Read(content));
}

using Mirevo.Engine.Hosting;
using PDFtoImage;
using SkiaSharp;

#pragma warning disable CA1416 // The library knows every system that the application runs on.

namespace Mirevo.UI.Documents;

/// <summary>A PDF file, whose pages become pictures in the background.</summary>
public sealed class PdfDocument
{
    private const int MostBytes = 100_000_000;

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

    /// <param name="page">From 0.</param>
    /// <param name="width">Pixels.</param>
    public Task<SKImage> DrawAsync(int page, int width) => Task.Run(() =>
    {
        using var bitmap = Conversion.ToImage(_content, page, options: new RenderOptions(Width: width, WithAspectRatio: true));
        return SKImage.FromBitmap(bitmap);
    });

    private static Task<PdfDocument> ReadAsync(byte[] content) =>
        Task.Run(() => new PdfDocument(content, Conversion.GetPageCount(content)));
}

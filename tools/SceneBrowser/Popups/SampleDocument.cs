using Mirevo.Engine.Hosting;
using SkiaSharp;

namespace Mirevo.SceneBrowser.Popups;

/// <summary>A PDF file to look at.</summary>
internal static class SampleDocument
{
    private const string Line = "Ask open questions, listen to the answer, and say what you understood before you reply.";

    private static readonly Lazy<string> _path = new(Write);

    public static string Path => _path.Value;

    private static string Write()
    {
        string path = System.IO.Path.Combine(Directory.CreateTempSubdirectory("mirevo-scenes-").FullName, "sample.pdf");
        using var document = SKDocument.CreatePdf(path);
        using var typeface = SKTypeface.FromFile(ContentFolder.PathOf("fonts/NotoSans-Regular.ttf"));
        using var title = new SKFont(typeface, 28);
        using var body = new SKFont(typeface, 11);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        for (int page = 1; page <= 3; page++)
        {
            var canvas = document.BeginPage(595, 842); // A4 in points.
            canvas.DrawText($"Talking to people, part {page}", 60, 90, SKTextAlign.Left, title, ink);
            for (int line = 0; line < 36; line++)
                canvas.DrawText(Line, 60, 130 + line * 18, SKTextAlign.Left, body, ink);
            document.EndPage();
        }
        document.Close();
        return path;
    }
}

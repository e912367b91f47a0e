/*
 * Writes a three-page PDF with plain text into the folder for persistent data and returns its
 * path. The name is fixed, so a second call writes over the first file.
 */
using Mirevo.Core;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using SkiaSharp;

namespace Mirevo.SceneBrowser.Popups;

/// <summary>A PDF file to look at.</summary>
internal static class SampleDocument
{
    private const string Line = "Ask open questions, listen to the answer, and say what you understood before you reply.";

    /// <returns>Where it lies: among the files of the scene.</returns>
    public static string Write()
    {
        string path = Path.Combine(World.Current.Services.Get<ApplicationFolders>().PersistentData, "sample.pdf");
        using var document = SKDocument.CreatePdf(path);
        using var typeface = SKTypeface.FromFile(ContentFolder.PathOf("fonts/NotoSans-Regular.ttf"));
        using var title = new SKFont(typeface, 28);
        using var body = new SKFont(typeface, 11);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        for (int page = 1; page <= 3; page++)
        {
            var canvas = document.BeginPage(595, 842); // A4 in points.
            canvas.DrawText($"Talking to people, part {page}", 60, 90, SKTextAlign.Left, title, ink);
            // Lines stand 18 points apart: the first at 130, the last at 130 + 35 * 18 = 760,
            // which still leaves a margin on a page 842 high.
            for (int line = 0; line < 36; line++)
                canvas.DrawText(Line, 60, 130 + line * 18, SKTextAlign.Left, body, ink);
            document.EndPage();
        }
        // Writes the end of the PDF, without which readers cannot open it.
        document.Close();
        return path;
    }
}

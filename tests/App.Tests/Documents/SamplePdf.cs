/*
 * Draws a small PDF in memory, whose pages tests tell apart by the colour of a pixel.
 */
using SkiaSharp;

namespace Mirevo.App.Tests.Documents;

/// <summary>Pages of one colour each: red, green, blue.</summary>
internal static class SamplePdf
{
    /// <summary>
    /// A colour's index is its page index, so the order counts.
    /// </summary>
    public static readonly SKColor[] Pages = [SKColors.Red, SKColors.Green, SKColors.Blue];

    public static byte[] Make(float height = 90)
    {
        using var stream = new MemoryStream();
        using (var document = SKDocument.CreatePdf(stream))
        {
            foreach (var colour in Pages)
            {
                document.BeginPage(160, height).Clear(colour);
                document.EndPage();
            }
            document.Close();
        }
        // Read only after the document is closed, so the file is complete.
        return stream.ToArray();
    }
}

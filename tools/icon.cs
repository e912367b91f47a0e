/*
 * Builds an ICO file from PNG pictures. Draw renders the sign once per size, and the top-level
 * code writes the header, then one 16-byte entry per picture, then the pictures themselves.
 * Entries and pictures must keep the same order, because each entry holds the length and position
 * of its picture.
 */
#:project ../src/App/App.csproj
#:property PublishAot=false
// Draws src/App/Mirevo.ico, the application's sign in the sizes that Windows shows: dotnet run --file tools/icon.cs src/App/Mirevo.ico
using Mirevo.Engine.UI.Theme;
using Mirevo.UI;
using SkiaSharp;

int[] sizes = [16, 24, 32, 48, 256];
byte[][] pictures = [.. sizes.Select(Draw)];
using var icon = new BinaryWriter(File.Create(args[0]));
icon.Write([0, 0, 1, 0, (byte)sizes.Length, 0]);
// The first picture follows the 6-byte header and the entries: with five sizes, at 6 + 16 * 5 =
// 86.
int start = 6 + 16 * sizes.Length;
foreach (var (size, picture) in sizes.Zip(pictures))
{
    icon.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]); // 256 is written as 0.
    icon.Write(picture.Length);
    icon.Write(start);
    start += picture.Length;
}
foreach (byte[] picture in pictures)
    icon.Write(picture);

static byte[] Draw(int size)
{
    using var surface = SKSurface.Create(new SKImageInfo(size, size));
    // All drawing below uses a grid of 16 units, whatever the size; at 48 pixels one unit is 3
    // pixels.
    surface.Canvas.Scale(size / 16f);
    using var ground = new SKPaint { Color = Palette.PanelSolid, IsAntialias = true };
    surface.Canvas.DrawRoundRect(0, 0, 16, 16, 3.5f, 3.5f, ground);
    surface.Canvas.Translate(2, 3.2f);
    new Logo().Paint(surface.Canvas, SKRect.Create(0, 0, 5.7f, 9.8f));
    // Adds to the shift above, so the second half begins at 2 + 6.3 = 8.3 and ends at 14, with 2
    // units free on either side.
    surface.Canvas.Translate(6.3f, 0);
    new Logo { IsOther = true }.Paint(surface.Canvas, SKRect.Create(0, 0, 5.7f, 9.8f));
    using var picture = surface.Snapshot();
    using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
    return data.ToArray();
}

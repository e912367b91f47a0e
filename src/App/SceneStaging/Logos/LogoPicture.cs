using Mirevo.Engine.Drawing;
using SkiaSharp;

namespace Mirevo.SceneStaging.Logos;

/// <summary>A texture that still knows its colours.</summary>
public sealed class LogoPicture : Texture
{
    /// <summary>Of the sign's height, around a logo.</summary>
    private const float Margin = 0.12f;

    private readonly SKColor[] _colours;

    public LogoPicture(SKBitmap picture)
        : base(picture.Width, picture.Height, picture.Bytes) => _colours = picture.Pixels;

    /// <summary>Reads a PNG or JPEG file and puts it in the middle of a sign. Throws if it is no picture, or a huge one.</summary>
    /// <param name="form">Width of the sign by its height.</param>
    public static LogoPicture Decode(byte[] file, int mostPixels, float form)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("this is no picture");
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        if (width > mostPixels || height > mostPixels)
            throw new InvalidDataException($"it has {width} x {height} pixels");
        using var logo = SKBitmap.Decode(codec) ?? throw new InvalidDataException("the picture is broken");
        float most = Math.Max(height, width / form) / (1 - 2 * Margin);
        var sign = new SKBitmap(new SKImageInfo((int)(most * form), (int)most, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(sign);
        canvas.Clear();
        canvas.DrawBitmap(logo, (sign.Width - width) / 2, (sign.Height - height) / 2, SKSamplingOptions.Default);
        return new LogoPicture(sign);
    }

    /// <summary>The colour of most pixels that can be seen; of equal ones, that which comes first from below. Black for none.</summary>
    public SKColor GetMostCommonColor()
    {
        var counts = new Dictionary<SKColor, int>();
        var order = new List<SKColor>();
        for (int row = Height - 1; row >= 0; row--)
        {
            foreach (var colour in _colours.AsSpan(row * Width, Width))
            {
                if (colour.Alpha == 0)
                    continue;
                if (!counts.TryGetValue(colour, out int count))
                    order.Add(colour);
                counts[colour] = count + 1;
            }
        }
        return order.Count == 0 ? SKColors.Black : order.MaxBy(colour => counts[colour]);
    }
}

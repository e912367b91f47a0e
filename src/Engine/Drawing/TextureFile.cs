/*
 * Turns PNG and JPEG bytes into textures of four-byte RGBA pixels. Load reads a file and answers
 * the failures it expects with StandIn; Decode lets the same exceptions out to its caller. With a
 * graphics device the pixels are unpacked at once into the texture's levels. Without one, the
 * texture gets its size and a delegate that unpacks a copy of the file when it is called.
 */
using SkiaSharp;

namespace Mirevo.Engine.Drawing;

/// <summary>Reads PNG and JPEG pictures, on any thread.</summary>
public static class TextureFile
{
    /// <summary>A missing or broken file is logged and gives a chequered stand-in.</summary>
    public static Texture Load(string path, bool mipmaps = false)
    {
        try
        {
            return Decode(File.ReadAllBytes(path), mipmaps, repeats: false);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Error("Drawing", $"Texture {path} cannot be shown: {error.Message}");
            return StandIn();
        }
    }

    /// <summary>Unpacks a picture here and now if something is there to draw it, and otherwise keeps it as it is.</summary>
    /// <exception cref="InvalidDataException">This is no picture.</exception>
    public static unsafe Texture Decode(ReadOnlySpan<byte> file, bool mipmaps, bool repeats)
    {
        // The pointer holds only inside this block, so whatever reads through data or codec has to
        // end before it does.
        fixed (byte* first = file)
        {
            using var data = SKData.Create((nint)first, file.Length);
            using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("this is no PNG or JPEG picture");
            return Decode(codec, file, mipmaps, repeats);
        }
    }

    /// <summary>Black and magenta squares, which nobody overlooks.</summary>
    public static Texture StandIn()
    {
        // Size / Square is even (8 squares a row), so columns start alike in each pixel row, and
        // the second quotient shifts the pattern every 8 rows. Pixel 8 gives 1 + 0, magenta; pixel
        // 512, first of the second band, gives 64 + 1, magenta; pixel 520 gives 65 + 1, black.
        const int Size = 64, Square = 8;
        byte[] pixels = new byte[Size * Size * 4];
        for (int i = 0; i < Size * Size; i++)
        {
            byte light = (i / Square + i / (Size * Square)) % 2 == 0 ? (byte)0 : (byte)255;
            (pixels[4 * i], pixels[4 * i + 2], pixels[4 * i + 3]) = (light, light, 255);
        }
        return new Texture(Size, Size, pixels) { Repeats = true };
    }

    private static Texture Decode(SKCodec codec, ReadOnlySpan<byte> file, bool mipmaps, bool repeats)
    {
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var texture = new Texture(info.Width, info.Height) { HasMipmaps = mipmaps, Repeats = repeats };
        // Here a picture with broken pixels throws while Load can still catch it. On the other
        // path only the size has been read so far, and the exception comes out of the Unpack
        // delegate.
        if (GraphicsDevice.IsThere)
        {
            texture.Levels = Unpack(codec, info, mipmaps);
            return texture;
        }
        // A lambda cannot capture a span, and the caller's memory may be gone by then, so the
        // delegate keeps its own copy.
        byte[] packed = file.ToArray();
        texture.Unpack = () =>
        {
            using var again = SKCodec.Create(new MemoryStream(packed));
            return Unpack(again, info, mipmaps);
        };
        return texture;
    }

    private static List<byte[]> Unpack(SKCodec codec, SKImageInfo info, bool mipmaps)
    {
        byte[] pixels = new byte[info.BytesSize];
        var result = Read(codec, info, pixels);
        // A file that was cut off counts as broken too, although the codec may have filled some
        // rows.
        if (result != SKCodecResult.Success)
            throw new InvalidDataException($"the picture is broken ({result})");
        return mipmaps ? Halve(info, pixels) : [pixels];
    }

    /// <summary>Down to one pixel, each half as large as the one before.</summary>
    private static unsafe List<byte[]> Halve(SKImageInfo info, byte[] pixels)
    {
        var copies = new List<byte[]> { pixels };
        // Sizes round down and stop at 1, so 5 x 2 gives 2 x 1 and then 1 x 1. Each level is made
        // from the one before, because a linear filter reads only 2 x 2 pixels and would skip some
        // in a larger step.
        while (info.Width > 1 || info.Height > 1)
        {
            var half = info.WithSize(Math.Max(1, info.Width / 2), Math.Max(1, info.Height / 2));
            byte[] copy = new byte[half.BytesSize];
            fixed (byte* from = pixels, to = copy)
            {
                using var source = new SKPixmap(info, (nint)from);
                using var target = new SKPixmap(half, (nint)to);
                source.ScalePixels(target, new SKSamplingOptions(SKFilterMode.Linear));
            }
            copies.Add(copy);
            (info, pixels) = (half, copy);
        }
        return copies;
    }

    private static unsafe SKCodecResult Read(SKCodec codec, SKImageInfo info, byte[] pixels)
    {
        fixed (byte* first = pixels)
            return codec.GetPixels(info, (nint)first);
    }
}

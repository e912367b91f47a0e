/*
 * Copies the bound framebuffer into a Skia bitmap, and turns the rows of a screen picture upright.
 */
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Mirevo.Engine.Drawing;

internal static class PixelReader
{
    /// <summary>What is in the framebuffer that is bound.</summary>
    /// <param name="isScreen">It begins with the lowest row and has no alpha.</param>
    public static unsafe SKBitmap Read(GL gl, int width, int height, bool isScreen)
    {
        var alpha = isScreen ? SKAlphaType.Opaque : SKAlphaType.Premul;
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, alpha));
        // Four bytes a pixel keep each row a multiple of four, as OpenGL's default pack alignment
        // wants.
        gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)bitmap.GetPixels());
        if (isScreen)
            Flip(new Span<byte>((void*)bitmap.GetPixels(), bitmap.ByteCount), bitmap.RowBytes);
        return bitmap;
    }

    private static void Flip(Span<byte> pixels, int rowBytes)
    {
        byte[] row = new byte[rowBytes];
        // Swaps rows from the outside in. Of five rows, 0 and 4 change places, then 1 and 3; the
        // middle one stays.
        for (int top = 0, bottom = pixels.Length - rowBytes; top < bottom; top += rowBytes, bottom -= rowBytes)
        {
            pixels.Slice(top, rowBytes).CopyTo(row);
            pixels.Slice(bottom, rowBytes).CopyTo(pixels[top..]);
            row.CopyTo(pixels[bottom..]);
        }
    }
}

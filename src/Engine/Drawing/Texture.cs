using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Mirevo.Engine.Drawing;

/// <summary>
/// A picture for surfaces: 8-bit RGBA with the top row first and colours multiplied by their alpha, as Skia paints. It
/// can be made on any thread and goes to the graphics card when it is first drawn.
/// </summary>
public class Texture : IDisposable
{
    private GpuObject? _gpu;

    /// <param name="pixels">Taken over, not copied; null for a clear picture that is written later.</param>
    public Texture(int width, int height, byte[]? pixels = null)
    {
        if (width <= 0 || height <= 0)
            throw new ArgumentException($"A texture cannot be {width} x {height} pixels.");
        Width = width;
        Height = height;
        Levels = pixels is null ? [] : [pixels];
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Smaller copies, so that it stays calm at a distance.</summary>
    public bool HasMipmaps { get; init; }

    /// <summary>
    /// The pixels until they are on the graphics card, and the mipmaps in order where a loading thread has made them.
    /// PERF: without a graphics card, making those on the main thread holds up the first frame of a room.
    /// </summary>
    internal List<byte[]> Levels { get; set; }

    /// <summary>Gives the levels of a picture that nobody had to draw when it was loaded.</summary>
    internal Func<List<byte[]>>? Unpack { get; set; }

    /// <summary>Goes on beyond its edges.</summary>
    public bool Repeats { get; init; }

    /// <summary>Counts what was written or drawn into it.</summary>
    internal int Version { get; private protected set; }

    /// <summary>Replaces a part by pixels of the same layout. Without a screen there is nothing to do.</summary>
    /// <param name="pixels">The part's first pixel.</param>
    /// <param name="rowBytes">From one row to the next.</param>
    public unsafe void Write(SKRectI area, nint pixels, int rowBytes)
    {
        if (World.Current.Services.Find<GraphicsDevice>() is not { } device)
            return;
        Version++;
        device.Gl.BindTexture(TextureTarget.Texture2D, NameOn(device));
        device.Gl.PixelStore(PixelStoreParameter.UnpackRowLength, rowBytes / 4);
        device.Gl.TexSubImage2D(TextureTarget.Texture2D, 0, area.Left, area.Top, (uint)area.Width, (uint)area.Height,
            PixelFormat.Rgba, PixelType.UnsignedByte, (void*)pixels);
        device.Gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        if (HasMipmaps)
            device.Gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    public virtual void Dispose()
    {
        _gpu?.Dispose();
        _gpu = null;
        GC.SuppressFinalize(this);
    }

    /// <summary>The OpenGL texture, made on first use. It may be left bound to the active unit.</summary>
    internal uint NameOn(GraphicsDevice device) => (_gpu ??= Upload(device)).Name;

    private GpuObject Upload(GraphicsDevice device)
    {
        long bytes = (long)Width * Height * 4;
        var created = new GpuObject(device, GpuKind.Texture, device.Gl.GenTexture(), HasMipmaps ? bytes * 4 / 3 : bytes);
        device.Gl.BindTexture(TextureTarget.Texture2D, created.Name);
        if (Unpack is { } unpack)
            Levels = unpack();
        for (int i = 0; i < Levels.Count; i++)
            SetLevel(device.Gl, i, Levels[i]);
        if (Levels.Count == 0)
            Clear(device.Gl);
        if (HasMipmaps && Levels.Count <= 1)
            device.Gl.GenerateMipmap(TextureTarget.Texture2D);
        (Levels, Unpack) = ([], null);
        SetUse(device);
        return created;
    }

    private unsafe void SetLevel(GL gl, int level, byte[] pixels)
    {
        fixed (byte* first = pixels)
            SetLevel(gl, level, first);
    }

    private unsafe void SetLevel(GL gl, int level, byte* pixels)
    {
        uint width = (uint)Math.Max(1, Width >> level);
        uint height = (uint)Math.Max(1, Height >> level);
        gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, width, height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    /// <summary>PERF: an array of megabytes for each new panel would only be garbage.</summary>
    private unsafe void Clear(GL gl)
    {
        void* zeros = NativeMemory.AllocZeroed((nuint)Width * (nuint)Height, 4);
        SetLevel(gl, 0, (byte*)zeros);
        NativeMemory.Free(zeros);
    }

    private void SetUse(GraphicsDevice device)
    {
        // PERF: two levels for each pixel would cost the processor a tenth of the frame.
        var mipmaps = device.IsSoftware ? GLEnum.LinearMipmapNearest : GLEnum.LinearMipmapLinear;
        Set(TextureParameterName.TextureMinFilter, HasMipmaps ? mipmaps : GLEnum.Linear);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureWrapS, Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);

        void Set(TextureParameterName name, GLEnum value) =>
            device.Gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }
}

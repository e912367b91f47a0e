using Silk.NET.OpenGL;
using SkiaSharp;

namespace Mirevo.Engine.Drawing;

/// <summary>A flat picture on the screen, in pixels from the upper left corner.</summary>
/// <param name="Texture">Null for a plain colour.</param>
public readonly record struct OverlayItem(Texture? Texture, SKRect Area)
{
    /// <summary>Tints the picture, and fades it by its alpha.</summary>
    public Vector4 Colour { get; init; } = Vector4.One;

    /// <summary>What lies outside is not drawn.</summary>
    public SKRect? Clip { get; init; }

    /// <summary>Higher ones cover lower ones; equal ones lie as they were added.</summary>
    public int Order { get; init; }
}

/// <summary>The flat pictures over a frame's cameras. They are there for one frame: add them anew in each.</summary>
public sealed class Overlay
{
    private readonly GraphicsDevice _device;
    private readonly DrawingSet _set;
    private readonly List<(OverlayItem Item, int Number)> _items = [];
    private readonly List<(OverlayItem Item, int Version)> _shown = [];
    private readonly Material _picture = MakeMaterial();
    private readonly Material _plain = MakeMaterial();
    private readonly Mesh _quad = MeshShapes.Quad();

    internal Overlay(GraphicsDevice device, DrawingSet set) => (_device, _set) = (device, set);

    public void Add(in OverlayItem item) => _items.Add((item, _items.Count));

    /// <summary>Covers the whole screen, room and panels up to this order.</summary>
    public void Cover(Vector4 colour, int order)
    {
        var (width, height) = _set.ScreenSize;
        Add(new OverlayItem(null, SKRect.Create(width, height)) { Colour = colour, Order = order });
    }

    /// <summary>The pictures are those of the frame before, and nothing was painted into them since.</summary>
    internal bool IsAsShown
    {
        get
        {
            if (_items.Count != _shown.Count)
                return false;
            for (int i = 0; i < _items.Count; i++)
            {
                if (_items[i].Item != _shown[i].Item || _items[i].Item.Texture?.Version is { } version && version != _shown[i].Version)
                    return false;
            }
            return true;
        }
    }

    internal void Forget() => _items.Clear();

    internal void Paint((int Width, int Height) screen)
    {
        _shown.Clear();
        foreach (var (item, _) in _items)
            _shown.Add((item, item.Texture?.Version ?? 0));
        _items.Sort(static (one, other) => one.Item.Order != other.Item.Order
            ? one.Item.Order.CompareTo(other.Item.Order)
            : one.Number.CompareTo(other.Number));
        _device.Gl.Viewport(0, 0, (uint)screen.Width, (uint)screen.Height);
        _device.Gl.FrontFace(FrontFaceDirection.CW);
        foreach (var (item, _) in _items)
            Paint(item, screen);
        _device.Gl.Disable(EnableCap.ScissorTest);
        _items.Clear();
    }

    private static Material MakeMaterial()
    {
        var material = new Material(Shader.Unlit);
        material.SetSwitch("OnScreen", true);
        return material;
    }

    private void Paint(in OverlayItem item, (int Width, int Height) screen)
    {
        Clip(item.Clip, screen.Height);
        var material = item.Texture is null ? _plain : _picture;
        if (item.Texture is not null)
            material.Texture = item.Texture;
        material.Colour = item.Colour;
        _device.SetState(Blending.Transparent, depthTest: false, doubleSided: false);
        var program = material.ProgramOn(_device);
        program.Use();
        program.Apply(_device, material);
        var place = Matrix4x4.CreateScale(2 * item.Area.Width / screen.Width, 2 * item.Area.Height / screen.Height, 1);
        place.Translation = new Vector3(
            2 * item.Area.MidX / screen.Width - 1,
            1 - 2 * item.Area.MidY / screen.Height, 0);
        program.Place(place, Matrix4x4.Identity);
        _quad.BuffersOn(_device).Draw(_quad.Parts[0]);
    }

    private void Clip(SKRect? area, int height)
    {
        if (area is not { } clip)
        {
            _device.Gl.Disable(EnableCap.ScissorTest);
            return;
        }
        var whole = SKRectI.Round(clip);
        _device.Gl.Enable(EnableCap.ScissorTest);
        _device.Gl.Scissor(whole.Left, height - whole.Bottom, (uint)Math.Max(0, whole.Width), (uint)Math.Max(0, whole.Height));
    }
}

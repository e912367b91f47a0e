using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>Draws what one camera sees into the framebuffer that is bound.</summary>
internal sealed class CameraPainter
{
    private readonly World _world;
    private readonly GraphicsDevice _device;
    private readonly GL _gl;
    private readonly DrawingSet _set;
    private readonly uint _frameBuffer;
    private readonly List<DrawItem> _items = [];

    public CameraPainter(World world, GraphicsDevice device)
    {
        _world = world;
        _device = device;
        _gl = device.Gl;
        _set = DrawingSet.Of(world);
        _frameBuffer = _gl.GenBuffer();
    }

    public void Paint(Camera camera)
    {
        var (width, height) = camera.PixelSize;
        _gl.Viewport(0, 0, (uint)width, (uint)height);
        Clear(camera);
        var toScreen = camera.View * camera.Projection;
        Collect(camera, toScreen);
        // A texture's first row is the upper one: what is drawn into it stands on its head, triangles included.
        bool upsideDown = camera.Target is not null;
        if (upsideDown)
            toScreen *= Matrix4x4.CreateScale(1, -1, 1);
        _gl.FrontFace(upsideDown ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        SetFrame(camera, toScreen);
        foreach (var item in _items)
            Draw(item);
    }

    private void Clear(Camera camera)
    {
        if (camera.Clear == ClearMode.Nothing)
            return;
        var mask = ClearBufferMask.DepthBufferBit;
        if (camera.Clear == ClearMode.Colour)
            mask |= ClearBufferMask.ColorBufferBit;
        var colour = camera.Background;
        _gl.ClearColor(colour.X, colour.Y, colour.Z, colour.W);
        _gl.DepthMask(true);
        _gl.Clear(mask);
    }

    private void Collect(Camera camera, in Matrix4x4 toScreen)
    {
        _items.Clear();
        var volume = new ViewVolume(toScreen);
        var view = camera.View;
        foreach (var renderer in _set.Renderers)
        {
            if (renderer.Mesh is not { } mesh || renderer.Materials.Length == 0
                || (camera.LayerMask >> renderer.Object.Layer & 1) == 0 || !volume.Sees(renderer.Bounds))
                continue;
            renderer.LastDrawn = _world.Clock.Frame;
            float distance = Vector3.Transform(renderer.Bounds.Centre, view).Z;
            for (int part = 0; part < mesh.Parts.Count; part++)
            {
                var material = renderer.Materials[Math.Min(part, renderer.Materials.Length - 1)];
                _items.Add(new DrawItem(renderer, material, mesh.Parts[part], distance, _items.Count));
            }
        }
        _items.Sort(DrawItem.Compare);
    }

    private unsafe void SetFrame(Camera camera, in Matrix4x4 toScreen)
    {
        var sun = _set.Suns.Count > 0 ? _set.Suns[0] : null;
        var values = new FrameValues
        {
            ToScreen = toScreen,
            Eye = new Vector4(camera.Transform.Position, (float)_world.Clock.Time),
            SunDirection = new Vector4(-(sun?.Transform.Forward ?? Vector3.Normalize(new Vector3(-0.4f, -0.8f, -0.6f))), 0),
            SunColour = new Vector4(sun?.Colour ?? new Vector3(1.55f, 1.45f, 1.3f), 0),
            AmbientColour = new Vector4(sun?.Ambient ?? new Vector3(0.5f), 0),
        };
        _gl.BindBufferBase(BufferTargetARB.UniformBuffer, FrameValues.Binding, _frameBuffer);
        _gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(FrameValues), &values, BufferUsageARB.StreamDraw);
    }

    private void Draw(in DrawItem item)
    {
        var material = item.Material;
        _device.SetState(material.Blending, depthTest: !material.AlwaysOnTop, material.DoubleSided);
        var program = material.ProgramOn(_device);
        program.Use();
        program.Apply(_device, material);
        program.Place(item.Renderer.Transform.ToWorld, item.Renderer.NormalToWorld);
        item.Renderer.Draw(_device, item.Part);
    }
}

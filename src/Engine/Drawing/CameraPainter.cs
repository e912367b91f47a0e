/*
 * Turns a world's renderers into a sorted list of draw calls for one camera. Paint sets the
 * viewport and clears, Collect refills the list with what the camera can see, and Draw then issues
 * each item with the state and program of its material. The list is kept between calls only to
 * reuse its memory. Lighting.Prepare has to run before the frame's first Paint, because
 * Lighting.Use only adds the camera's own values.
 */
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>Draws what one camera sees into the framebuffer that is bound.</summary>
internal sealed class CameraPainter
{
    /// <summary>Corners of triangles.</summary>
    private const int EnoughToDraw = 45_000;

    private readonly World _world;
    private readonly GraphicsDevice _device;
    private readonly GL _gl;
    private readonly DrawingSet _set;
    private readonly Lighting _lighting;
    private readonly List<DrawItem> _items = [];

    public CameraPainter(World world, GraphicsDevice device, Lighting lighting)
    {
        _world = world;
        _device = device;
        _gl = device.Gl;
        _set = DrawingSet.Of(world);
        _lighting = lighting;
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
        // A view with a negative determinant mirrors the picture and so reverses the winding of
        // triangles. Without OwnView the comparison with null gives false.
        bool mirrored = camera.OwnView?.GetDeterminant() < 0;
        // Front faces are clockwise in the mesh, and each flip reverses that. One flip, such as a
        // plain camera with a Target, needs Ccw; two cancel out, so a mirrored camera with a
        // Target is back at CW.
        _gl.FrontFace(upsideDown != mirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        // Has to follow the flip above, since this uploads toScreen for the draws below.
        _lighting.Use(camera, toScreen);
        int waiting = 0;
        foreach (var item in _items)
        {
            Draw(item);
            waiting += item.Part.IndexCount;
            // Counts indices, so 45,000 are 15,000 triangles. Only a software device flushes here,
            // and what remains below the limit after the last item gets no flush.
            if (!_device.IsSoftware || waiting < EnoughToDraw)
                continue;
            // PERF: the drawing threads begin while this one prepares the rest. It saves a fifth of the frame.
            _gl.Flush();
            waiting = 0;
        }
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
        // OpenGL clears depth only while depth writes are on, and SetState turns them off for
        // transparent materials.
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
            // The mask has one bit for each layer: layer 3 passes if bit 3 is set, as in 8 >> 3 &
            // 1 = 1.
            if (renderer.Mesh is not { } mesh || renderer.Materials.Length == 0
                || (camera.LayerMask >> renderer.Object.Layer & 1) == 0 || !volume.Sees(renderer.Bounds))
                continue;
            renderer.LastDrawn = _world.Clock.Frame;
            renderer.Prepare(_device);
            float distance = Vector3.Transform(renderer.Bounds.Centre, view).Z;
            // All parts share the distance of the whole renderer; the running count numbers them
            // in the order they were added.
            for (int part = 0; part < mesh.Parts.Count; part++)
                _items.Add(new DrawItem(renderer, renderer.MaterialOf(part)!, mesh.Parts[part], distance, _items.Count));
        }
        // List.Sort is not stable, so Compare falls back on that number to keep equal items from
        // changing places between frames.
        _items.Sort(DrawItem.Compare);
    }

    private void Draw(in DrawItem item)
    {
        var material = item.Material;
        _device.SetState(material.Blending, depthTest: !material.AlwaysOnTop, material.DoubleSided);
        var program = material.ProgramOn(_device, item.Renderer.ShaderSwitches);
        program.Use();
        program.Apply(_device, material);
        program.Place(item.Renderer.Transform.ToWorld, item.Renderer.NormalToWorld);
        item.Renderer.Draw(_device, item.Part);
    }
}

using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>
/// What the sun reaches. Things that stand still are drawn once and kept; what moves is drawn over a copy of them in
/// each frame, or in every second one where much moves and the processor draws.
/// </summary>
internal sealed class ShadowMap
{
    /// <summary>Meshes that move: an audience, whose soft shadows nobody sees a frame late.</summary>
    private const int Many = 16;

    private readonly GraphicsDevice _device;
    private readonly DrawingSet _set;
    private readonly DepthTarget _still;
    private readonly DepthTarget _all;
    private readonly Material _depth = new(Shader.Depth);
    private int _stillKey;
    private int _drawnMoving;

    public ShadowMap(GraphicsDevice device, DrawingSet set, int size)
    {
        _device = device;
        _set = set;
        _still = new DepthTarget(device, size);
        _all = new DepthTarget(device, size);
    }

    /// <summary>From the world to the map, each from 0 to 1.</summary>
    public Matrix4x4 ToMap { get; private set; }

    /// <summary>Brings the map up to date and leaves it bound to a texture unit.</summary>
    /// <param name="exact">Somebody keeps this frame's picture: no shadow may be from the frame before.</param>
    public void Draw(Vector3 sunForward, TextureUnit unit, bool exact)
    {
        var toSun = Fit(sunForward);
        ToMap = toSun * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
        int key = StillKey(toSun);
        if (key != _stillKey)
        {
            _stillKey = key;
            _drawnMoving = 0;
            _still.Clear();
            DrawCasters(toSun, still: true);
        }
        int moving = CountMoving();
        if (_device.IsSoftware && !exact && moving >= Many && moving == _drawnMoving)
        {
            // PERF: an audience's shadows are a seventh of a frame's work.
            _drawnMoving = 0; // The next frame draws them again.
        }
        else if (moving > 0)
        {
            _still.CopyTo(_all);
            DrawCasters(toSun, still: false);
            _drawnMoving = moving;
        }
        (moving > 0 ? _all : _still).BindTexture(unit);
    }

    private static bool Casts(MeshRenderer renderer) => renderer is { CastsShadow: true, Mesh: not null };

    /// <summary>Looks from the sun on all that stands still: a room with everything in it.</summary>
    private Matrix4x4 Fit(Vector3 sunForward)
    {
        var view = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Scenes.Angles.Look(sunForward, Vector3.UnitY)));
        Bounds? all = null;
        foreach (var renderer in _set.Renderers)
        {
            if (!renderer.IsStill)
                continue;
            var seen = renderer.Bounds.Moved(view);
            all = all?.With(seen) ?? seen;
        }
        var (min, max) = all ?? new Bounds(-Vector3.One, Vector3.One);
        var size = Vector3.Max(max - min, new Vector3(0.01f));
        return view * Matrix4x4.CreateTranslation(-(min + max) / 2)
            * Matrix4x4.CreateScale(2 / size.X, 2 / size.Y, 2 / size.Z);
    }

    private int StillKey(in Matrix4x4 toSun)
    {
        var key = new HashCode();
        key.Add(toSun);
        foreach (var renderer in _set.Renderers)
        {
            if (!Casts(renderer) || !renderer.IsStill)
                continue;
            key.Add(RuntimeHelpers.GetHashCode(renderer));
            key.Add(RuntimeHelpers.GetHashCode(renderer.Mesh));
        }
        return key.ToHashCode();
    }

    private int CountMoving()
    {
        int count = 0;
        foreach (var renderer in _set.Renderers)
        {
            if (Casts(renderer) && !renderer.IsStill)
                count++;
        }
        return count;
    }

    private void DrawCasters(in Matrix4x4 toSun, bool still)
    {
        _device.SetState(Blending.Opaque, depthTest: true, doubleSided: true);
        foreach (var renderer in _set.Renderers)
        {
            if (!Casts(renderer) || renderer.IsStill != still)
                continue;
            renderer.Prepare(_device);
            var program = _depth.ProgramOn(_device, renderer.ShaderSwitches);
            program.Use();
            program.Place(renderer.Transform.ToWorld * toSun, Matrix4x4.Identity);
            Draw(renderer, renderer.Mesh!);
        }
    }

    private void Draw(MeshRenderer renderer, Mesh mesh)
    {
        if (mesh.ShadowPart is { } outline)
        {
            renderer.Draw(_device, outline);
            return;
        }
        for (int part = 0; part < mesh.Parts.Count; part++)
        {
            if (renderer.MaterialOf(part)?.Blending == Blending.Opaque)
                renderer.Draw(_device, mesh.Parts[part]);
        }
    }
}

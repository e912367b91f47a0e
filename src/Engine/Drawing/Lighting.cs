/*
 * Fills the uniform block that surfaces read their light from. Prepare draws the shadow map, binds
 * the occlusion field and stores the values that all cameras of the frame share. Use then adds one
 * camera's matrix, place and time and uploads the whole struct, so it must run again for each
 * camera.
 */
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>Gives all surfaces of a frame the same sun, shadows and occlusion.</summary>
internal sealed class Lighting
{
    private static readonly Vector3 _usualForward = Vector3.Normalize(new Vector3(-0.35f, -0.6f, -0.7f));

    private readonly World _world;
    private readonly GraphicsDevice _device;
    private readonly DrawingSet _set;
    private readonly ShadowMap _shadows;
    /// <summary>
    /// Bound when the world has no occlusion, so that the texture unit has a field in that case
    /// too.
    /// </summary>
    private readonly OcclusionField _open = new(Vector3.Zero, 1, 1, 1, [255]);
    private readonly uint _frameBuffer;
    private FrameValues _values;

    public Lighting(World world, GraphicsDevice device)
    {
        _world = world;
        _device = device;
        _set = DrawingSet.Of(world);
        _shadows = new ShadowMap(device, _set, 1024);
        _frameBuffer = device.Gl.GenBuffer();
    }

    /// <summary>Once a frame, before the cameras.</summary>
    /// <param name="exact">Somebody keeps this frame's picture.</param>
    public void Prepare(bool exact)
    {
        var sun = _set.Suns.Count > 0 ? _set.Suns[0] : null;
        var forward = sun?.Transform.Forward ?? _usualForward;
        _shadows.Draw(forward, TextureUnit.Texture0 + FrameValues.ShadowUnit, exact);
        // The occlusion added last wins, whereas of several suns the first one counts.
        var occlusion = _set.Occlusions.Count > 0 ? _set.Occlusions[^1] : null;
        (occlusion?.Field ?? _open).Bind(_device, TextureUnit.Texture0 + FrameValues.OcclusionUnit);
        // The block wants the way towards the light, so a sun shining along (0, -1, 0) is stored
        // as (0, 1, 0).
        _values.SunDirection = new Vector4(-forward, 0);
        _values.SunColour = new Vector4(sun?.Colour ?? Sun.UsualColour, 0);
        _values.AmbientColour = new Vector4(sun?.Ambient ?? Sun.UsualAmbient, 0);
        _values.ToShadow = _shadows.ToMap;
        // The struct outlives the frame, so this removes an earlier occlusion's matrix. It also
        // stays if the transform cannot be inverted.
        _values.ToOcclusion = Matrix4x4.Identity;
        // Vectors multiply from the left: a point goes from the world to the room first, then into
        // the field.
        if (occlusion is not null && Matrix4x4.Invert(occlusion.Transform.ToWorld, out var toRoom))
            _values.ToOcclusion = toRoom * occlusion.Field.ToField;
    }

    /// <summary>For all that is drawn from here on.</summary>
    public unsafe void Use(Camera camera, in Matrix4x4 toScreen)
    {
        _values.ToScreen = toScreen;
        _values.Eye = new Vector4(camera.Transform.Position, (float)_world.Clock.Time);
        // This also binds the buffer to the general target, which is where BufferData writes.
        _device.Gl.BindBufferBase(BufferTargetARB.UniformBuffer, FrameValues.Binding, _frameBuffer);
        // BufferData gives the buffer new storage of 256 bytes, so draws already issued for
        // another camera keep their values.
        fixed (FrameValues* values = &_values)
            _device.Gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(FrameValues), values, BufferUsageARB.StreamDraw);
    }
}

using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>
/// How far the nearest surface is from each point of a room, up to <see cref="Reach"/>. Corners and the feet of
/// furniture are darker because something is near: surfaces look that up as they are drawn.
/// </summary>
public sealed class OcclusionField
{
    /// <summary>Metres.</summary>
    public const float Reach = 0.35f;

    internal const float Cell = 0.07f;

    private readonly int _width;
    private readonly int _height;
    private readonly int _depth;
    private readonly byte[] _distances;
    private GpuObject? _gpu;

    internal OcclusionField(Vector3 origin, int width, int height, int depth, byte[] distances)
    {
        (_width, _height, _depth, _distances) = (width, height, depth, distances);
        ToField = Matrix4x4.CreateTranslation(-origin)
            * Matrix4x4.CreateScale(1 / (width * Cell), 1 / (height * Cell), 1 / (depth * Cell));
    }

    /// <summary>From the room's space to the field, each from 0 to 1.</summary>
    public Matrix4x4 ToField { get; }

    /// <summary>Takes a tenth of a second for a furnished room: call it off the main thread.</summary>
    public static OcclusionField Of(IReadOnlyList<(Mesh Mesh, Matrix4x4 Place)> room) => OcclusionBaker.Bake(room);

    internal void Bind(GraphicsDevice device, TextureUnit unit)
    {
        device.Gl.ActiveTexture(unit);
        _gpu ??= Upload(device);
        device.Gl.BindTexture(TextureTarget.Texture3D, _gpu.Name);
    }

    private unsafe GpuObject Upload(GraphicsDevice device)
    {
        var gl = device.Gl;
        var created = new GpuObject(device, GpuKind.Texture, gl.GenTexture());
        gl.BindTexture(TextureTarget.Texture3D, created.Name);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        fixed (byte* first = _distances)
        {
            gl.TexImage3D(TextureTarget.Texture3D, 0, InternalFormat.R8, (uint)_width, (uint)_height, (uint)_depth, 0,
                PixelFormat.Red, PixelType.UnsignedByte, first);
        }
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        Set(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapR, GLEnum.ClampToEdge);
        return created;

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture3D, name, (int)value);
    }
}

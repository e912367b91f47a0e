/*
 * Packs the offsets of a mesh's blend shapes into a float texture, where a vertex that a shape
 * does not list keeps an offset of zero.
 */
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>The blend shapes of a mesh as a picture: a column for each vertex, a row for each shape.</summary>
internal static class ShapeTexture
{
    public static GpuObject Create(GraphicsDevice device, Mesh mesh)
    {
        // A mesh without shapes still gets one row of zeros, so the texture is never without
        // height.
        int width = mesh.Positions.Length, height = Math.Max(1, mesh.Shapes.Count);
        var offsets = new Vector3[width * height];
        for (int shape = 0; shape < mesh.Shapes.Count; shape++)
        {
            // With 1000 vertices, shape 2 puts its move for vertex 5 at 2 * 1000 + 5 = 2005.
            var (vertices, moves) = (mesh.Shapes[shape].Vertices, mesh.Shapes[shape].Offsets);
            for (int i = 0; i < vertices.Length; i++)
                offsets[shape * width + vertices[i]] = moves[i];
        }
        var created = new GpuObject(device, GpuKind.Texture, device.Gl.GenTexture());
        device.Gl.BindTexture(TextureTarget.Texture2D, created.Name);
        device.Gl.TexImage2D<Vector3>(TextureTarget.Texture2D, 0, InternalFormat.Rgb32f, (uint)width, (uint)height, 0,
            PixelFormat.Rgb, PixelType.Float, offsets);
        // OpenGL's default here needs mipmaps; with level 0 alone the texture would count as
        // incomplete.
        device.Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Nearest);
        return created;
    }
}

/*
 * Turns a glTF file's materials into the engine's own. ReadAll first decodes the textures, each
 * into the slot of its index in the file, then builds the materials, which look their textures up
 * there and so share them. The result keeps the file's order, so a material's index in the file is
 * valid here too.
 */
using SharpGLTF.Schema2;

namespace Mirevo.Engine.Drawing.Models;

internal static class MaterialReader
{
    public static Material[] ReadAll(ModelRoot file)
    {
        var textures = new Texture[file.LogicalTextures.Count];
        // Unpacking the pictures takes longer than all the rest.
        Parallel.For(0, textures.Length, i => textures[i] = Read(file.LogicalTextures[i]));
        // Where every material claims two sides, as in the rooms, it says nothing: drawing them would cost for nothing.
        bool tellsSides = file.LogicalMaterials.Any(static material => !material.DoubleSided);
        return [.. file.LogicalMaterials.Select(material => Read(material, textures, tellsSides && material.DoubleSided))];
    }

    private static Texture Read(SharpGLTF.Schema2.Texture texture)
    {
        // Only a horizontal clamp stops the repeating; a texture without a sampler repeats, as
        // glTF prescribes.
        bool repeats = texture.Sampler is not { WrapS: TextureWrapMode.CLAMP_TO_EDGE };
        return TextureFile.Decode(texture.PrimaryImage.Content.Content.Span, mipmaps: true, repeats);
    }

    private static Material Read(SharpGLTF.Schema2.Material from, Texture[] textures, bool doubleSided)
    {
        var material = new Material(from.Unlit ? Shader.Unlit : Shader.Lit)
        {
            Name = from.Name ?? "",
            Blending = from.Alpha == AlphaMode.BLEND ? Blending.Transparent : Blending.Opaque,
            DoubleSided = doubleSided,
        };
        // Masked materials count as opaque above; this switch alone tells them apart.
        material.SetSwitch("Cutout", from.Alpha == AlphaMode.MASK);
        material.SetSwitch("Hair", material.Name.StartsWith("Hair", StringComparison.Ordinal));
        if (from.FindChannel("BaseColor") is { } colour)
        {
            material.Colour = ToScreen(colour.Color);
            material.Texture = colour.Texture is { } texture ? textures[texture.LogicalIndex] : null;
        }
        // A missing or higher roughness leaves the switch unset. A roughness of 0.5 gives 2 /
        // 0.0625 = 32; 0.25 would give 512 and is capped at 400, as is 0, where the division
        // yields infinity.
        if (from.FindChannel("MetallicRoughness")?.GetFactor("RoughnessFactor") is <= 0.6f and var roughness)
        {
            material.SetSwitch("Glossy", true);
            material.SetFloat("Gloss", Math.Min(400, 2 / MathF.Pow(roughness, 4))); // How narrow the highlight is.
        }
        if (from.FindChannel("Emissive") is { } emission)
        {
            material.SetColour("Emission", ToScreen(emission.Color));
            material.SetTexture("EmissionMap", emission.Texture is { } texture ? textures[texture.LogicalIndex] : null);
        }
        return material;
    }

    /// <summary>Files give colour factors linear; materials have them as people pick them.</summary>
    private static Vector4 ToScreen(Vector4 linear) =>
        new(Encode(linear.X), Encode(linear.Y), Encode(linear.Z), linear.W);

    /// <summary>
    /// The sRGB curve, a straight line near black and a power above it: 0.5 becomes about 0.735.
    /// Values above 1 are not clamped.
    /// </summary>
    private static float Encode(float value) =>
        value <= 0.0031308f ? value * 12.92f : 1.055f * MathF.Pow(value, 1 / 2.4f) - 0.055f;
}

/*
 * Holds a linked program with the uniform locations found in it, so that drawing need not ask
 * OpenGL for them by name. The constructor ties uniform blocks and special samplers to fixed
 * places, and Register sorts the material's values and textures into lists that Apply walks. Use
 * must come before Place and Apply, since both write to whichever program is current.
 */
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>A compiled shader and the places of what it reads.</summary>
internal sealed unsafe class ShaderProgram
{
    private readonly GL _gl;
    private readonly uint _program;
    private readonly List<(string Name, int Location, int Numbers)> _values = [];
    /// <summary>
    /// The index in this list is the texture unit that the sampler reads.
    /// </summary>
    private readonly List<string> _textures = [];
    private readonly int _toWorld;
    private readonly int _normalToWorld;

    public ShaderProgram(GL gl, uint program)
    {
        _gl = gl;
        _program = program;
        // Register sets the units of samplers, and those calls go to the current program.
        gl.UseProgram(program);
        // OpenGL answers uint.MaxValue for a block that the program does not have.
        uint frame = gl.GetUniformBlockIndex(program, "Frame");
        if (frame != uint.MaxValue)
            gl.UniformBlockBinding(program, frame, FrameValues.Binding);
        uint pose = gl.GetUniformBlockIndex(program, "Pose");
        if (pose != uint.MaxValue)
            gl.UniformBlockBinding(program, pose, CardPose.Binding);
        int count = gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
            Register(i);
        // A uniform that the program lacks gives -1, and OpenGL ignores writes to that location.
        _toWorld = gl.GetUniformLocation(program, "ToWorld");
        _normalToWorld = gl.GetUniformLocation(program, "NormalToWorld");
    }

    public void Use() => _gl.UseProgram(_program);

    public void Place(in Matrix4x4 toWorld, in Matrix4x4 normalToWorld)
    {
        // Not transposed: the rows of a .NET matrix, meant for row vectors, lie in memory just as
        // OpenGL's columns for column vectors.
        fixed (Matrix4x4* first = &toWorld)
            _gl.UniformMatrix4(_toWorld, 1, false, (float*)first);
        fixed (Matrix4x4* first = &normalToWorld)
            _gl.UniformMatrix4(_normalToWorld, 1, false, (float*)first);
    }

    /// <summary>Sets what the material names; the rest is zero.</summary>
    public void Apply(GraphicsDevice device, Material material)
    {
        foreach (var (name, location, numbers) in _values)
        {
            var value = material.GetValue(name);
            if (numbers == 1)
                _gl.Uniform1(location, value.X);
            else
                _gl.Uniform4(location, value);
        }
        for (int i = 0; i < _textures.Count; i++)
        {
            if (material.GetTexture(_textures[i]) is not { } texture)
                continue;
            // The unit is chosen first because NameOn may upload the texture, which binds it to
            // the active unit.
            _gl.ActiveTexture(TextureUnit.Texture0 + i);
            _gl.BindTexture(TextureTarget.Texture2D, texture.NameOn(device));
        }
    }

    private void Register(uint index)
    {
        string name = _gl.GetActiveUniform(_program, index, out _, out var type);
        int location = _gl.GetUniformLocation(_program, name);
        if (location < 0)
            return; // In the frame's block.
        switch (type)
        {
            // Must stand before the plain Sampler2D case, or this sampler would take a unit meant
            // for the material's textures.
            case UniformType.Sampler2D when name == "ShapeOffsets":
                _gl.Uniform1(location, CardPose.ShapeUnit);
                break;
            case UniformType.Float:
                _values.Add((name, location, 1));
                break;
            case UniformType.FloatVec4:
                _values.Add((name, location, 4));
                break;
            case UniformType.Sampler2DShadow:
                _gl.Uniform1(location, FrameValues.ShadowUnit);
                break;
            case UniformType.Sampler3D:
                _gl.Uniform1(location, FrameValues.OcclusionUnit);
                break;
            case UniformType.Sampler2D:
                // The count is read before the name is added: the first texture gets unit 0, the
                // second unit 1.
                _gl.Uniform1(location, _textures.Count);
                _textures.Add(name);
                break;
        }
    }
}

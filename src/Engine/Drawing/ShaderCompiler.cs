using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

internal static class ShaderCompiler
{
    /// <summary>A broken shader is logged and gives the magenta one.</summary>
    public static ShaderProgram Compile(GraphicsDevice device, Shader shader, string switches)
    {
        try
        {
            return new ShaderProgram(device.Gl, Link(device.Gl, shader, switches));
        }
        catch (InvalidDataException error) when (shader != Shader.StandIn)
        {
            Log.Error("Drawing", $"Shader {shader.Name} cannot be used: {error.Message}");
            return device.Compile(Shader.StandIn, "");
        }
    }

    private static uint Link(GL gl, Shader shader, string switches)
    {
        uint vertex = Compile(gl, ShaderType.VertexShader, "VERTEX", shader, switches);
        uint fragment = Compile(gl, ShaderType.FragmentShader, "FRAGMENT", shader, switches);
        uint program = gl.CreateProgram();
        gl.AttachShader(program, vertex);
        gl.AttachShader(program, fragment);
        gl.LinkProgram(program);
        // An attached shader lives on until its program is deleted, so this only gives up the
        // names.
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidDataException(gl.GetProgramInfoLog(program).Trim());
        return program;
    }

    private static uint Compile(GL gl, ShaderType type, string part, Shader shader, string switches)
    {
        // Switches "A B" for the vertex stage give defines for A, B and VERTEX. They come after
        // #version, which GLSL wants first, and before the common text and the source, so that
        // both can test them.
        var defines = switches.Split(' ', StringSplitOptions.RemoveEmptyEntries).Append(part)
            .Select(static name => $"#define {name}\n");
        uint compiled = gl.CreateShader(type);
        // "#line 1" makes the messages count the lines of the shader's own file.
        gl.ShaderSource(compiled, $"#version 330 core\n{string.Concat(defines)}{Shader.Common}\n#line 1\n{shader.Source}");
        gl.CompileShader(compiled);
        if (gl.GetShader(compiled, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidDataException(gl.GetShaderInfoLog(compiled).Trim());
        return compiled;
    }
}

using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>OpenGL, what this machine can do with it, and the programs compiled so far.</summary>
public sealed class GraphicsDevice : IDisposable
{
    // Flows from a world's thread into the background work that it starts, as the log does.
    private static readonly FlowingValue<GraphicsDevice> _nearest = new();

    private readonly ConcurrentQueue<(GpuKind Kind, uint Name)> _dropped = new();
    private readonly Dictionary<(Shader Shader, string Switches), ShaderProgram> _programs = [];

    public GraphicsDevice(GL gl)
    {
        Gl = gl;
        Name = gl.GetStringS(StringName.Renderer);
        IsSoftware = new[] { "llvmpipe", "softpipe", "SwiftShader", "GDI Generic", "Basic Render" }
            .Any(name => Name.Contains(name, StringComparison.OrdinalIgnoreCase));
        PosesMeshes = !IsSoftware;
        Samples = IsSoftware ? 0u : 4;
        if (IsSoftware)
            MemoryReserve.Keep();
        _nearest.Value = this;
    }

    /// <summary>The world that this thread works for is drawn.</summary>
    internal static bool IsThere => _nearest.Value is not null;

    public GL Gl { get; }

    public string Name { get; }

    /// <summary>The processor draws: there is no graphics card to be had.</summary>
    public bool IsSoftware { get; }

    /// <summary>Shaders apply bones and blend shapes. Where the processor draws, it is quicker to do so beforehand.</summary>
    public bool PosesMeshes { get; set; }

    /// <summary>How often each pixel is looked at, so that edges are smooth; 0 softens the finished picture instead.</summary>
    public uint Samples { get; set; }

    /// <summary>
    /// Leaves alpha 0 where something transparent was drawn, so that <see cref="SmoothTarget"/> can tell the texts on
    /// panels. For pictures whose own alpha nobody needs.
    /// </summary>
    internal bool MarksTransparent { get; set; }

    public void Dispose()
    {
        DeleteDropped();
        MemoryReserve.Trim();
        if (_nearest.Value == this)
            _nearest.Value = null;
    }

    /// <summary>Any thread may drop an object; the drawing thread deletes it with the next frame.</summary>
    internal void Drop(GpuKind kind, uint name) => _dropped.Enqueue((kind, name));

    internal void DeleteDropped()
    {
        while (_dropped.TryDequeue(out var item))
            Delete(item.Kind, item.Name);
    }

    /// <summary>The shader with these switches on, separated by blanks.</summary>
    internal ShaderProgram Compile(Shader shader, string switches)
    {
        if (!_programs.TryGetValue((shader, switches), out var program))
            _programs[(shader, switches)] = program = ShaderCompiler.Compile(this, shader, switches);
        return program;
    }

    /// <summary>How the next triangles cover what is there.</summary>
    internal void SetState(Blending blending, bool depthTest, bool doubleSided)
    {
        Switch(EnableCap.Blend, blending != Blending.Opaque);
        Switch(EnableCap.DepthTest, depthTest);
        Switch(EnableCap.CullFace, !doubleSided);
        Gl.DepthMask(blending == Blending.Opaque);
        Gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha,
            MarksTransparent ? BlendingFactor.Zero : BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    private void Switch(EnableCap feature, bool on)
    {
        if (on)
            Gl.Enable(feature);
        else
            Gl.Disable(feature);
    }

    private void Delete(GpuKind kind, uint name)
    {
        switch (kind)
        {
            case GpuKind.Texture:
                Gl.DeleteTexture(name);
                break;
            case GpuKind.Buffer:
                Gl.DeleteBuffer(name);
                break;
            case GpuKind.VertexArray:
                Gl.DeleteVertexArray(name);
                break;
            case GpuKind.Framebuffer:
                Gl.DeleteFramebuffer(name);
                break;
            case GpuKind.Renderbuffer:
                Gl.DeleteRenderbuffer(name);
                break;
        }
    }
}

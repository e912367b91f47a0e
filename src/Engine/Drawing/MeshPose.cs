using System.Runtime.InteropServices;

namespace Mirevo.Engine.Drawing;

/// <summary>A mesh as one renderer's bones and blend shapes have it now.</summary>
internal abstract class MeshPose : IDisposable
{
    private Matrix4x4[] _bones = [];
    private float[] _weights = [];
    private bool _posed;

    /// <summary>On a graphics card its shaders pose the mesh; where the processor draws, posing first is cheaper.</summary>
    public static MeshPose For(GraphicsDevice device, Mesh mesh) =>
        device.PosesMeshes && CardPose.Fits(mesh) ? new CardPose(device, mesh) : new ProcessorPose(device, mesh);

    public void Update(ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<float> weights)
    {
        // A person who rests is posed once.
        if (_posed && !(Keep(bones, ref _bones) | Keep(weights, ref _weights)))
            return;
        _posed = true;
        Pose(_bones, _weights);
    }

    public abstract string ShaderSwitches { get; }

    public abstract void Draw(MeshPart part);

    public abstract void Dispose();

    protected abstract void Pose(ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<float> weights);

    /// <returns>True if the values are new.</returns>
    private static bool Keep<T>(ReadOnlySpan<T> now, ref T[] kept) where T : unmanaged
    {
        if (MemoryMarshal.AsBytes(now).SequenceEqual(MemoryMarshal.AsBytes<T>(kept)))
            return false;
        if (kept.Length != now.Length)
            kept = new T[now.Length];
        now.CopyTo(kept);
        return true;
    }
}

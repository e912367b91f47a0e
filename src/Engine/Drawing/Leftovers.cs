using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>What a room or a unit leaves behind: decoded pictures, models, and memory that the system could use.</summary>
public static class Leftovers
{
    /// <summary>The most lists of triangles that OpenGL has in the making where the processor draws.</summary>
    private const int MostLists = 64;

    /// <summary>Clearing so many pixels takes longer than asking for it, and the next list has to be another one.</summary>
    private const int ListSize = 1024;

    /// <summary>Takes a tenth of a second, so do it behind a dark screen. Without a picture there is nothing worth it.</summary>
    public static void Clear(World world)
    {
        if (world.Services.Find<GraphicsDevice>() is not { } device)
            return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true); // Usually it keeps what it frees.
        GC.WaitForPendingFinalizers(); // They drop what the device then deletes.
        device.DeleteDropped();
        if (device.IsSoftware)
            ReplaceLists(device);
        MemoryReserve.Trim();
    }

    /// <summary>Each list keeps its textures until the next takes its place, also deleted ones: 150 MB after a full hall.</summary>
    private static void ReplaceLists(GraphicsDevice device)
    {
        using (var target = new RenderTexture(ListSize, ListSize))
        {
            device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.FramebufferOn(device));
            for (int i = 0; i < MostLists; i++)
            {
                device.Gl.Clear(ClearBufferMask.ColorBufferBit);
                device.Gl.Flush();
            }
        }
        device.DeleteDropped();
    }
}

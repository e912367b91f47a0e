namespace Mirevo.Engine.Drawing;

/// <summary>What a room or a unit leaves behind: decoded pictures, models, and memory that the system could use.</summary>
public static class Leftovers
{
    /// <summary>Takes a tenth of a second, so do it behind a dark screen. Without a picture there is nothing worth it.</summary>
    public static void Clear(World world)
    {
        if (world.Services.Find<GraphicsDevice>() is not { } device)
            return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true); // Usually it keeps what it frees.
        GC.WaitForPendingFinalizers(); // They drop what the device then deletes.
        device.DeleteDropped();
        MemoryReserve.Trim();
    }
}

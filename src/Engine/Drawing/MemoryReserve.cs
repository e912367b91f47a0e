using System.Runtime.InteropServices;

namespace Mirevo.Engine.Drawing;

/// <summary>
/// Lets the C library keep the memory that it is given back. OpenGL on the processor takes and returns megabytes in each
/// frame; fetching them from the system again, page by page, cost a third of a frame with people.
/// </summary>
internal static partial class MemoryReserve
{
    private const int TrimThreshold = -1;
    private const int MapThreshold = -3;
    private const int Megabyte = 1 << 20;

    public static void Keep()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetOption(TrimThreshold, 256 * Megabyte);
            SetOption(MapThreshold, 32 * Megabyte); // The most that it accepts.
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library than glibc: it works, only slower.
        }
    }

    /// <summary>Gives back what is left of things that are gone. Keep it out of frames that somebody sees.</summary>
    public static void Trim()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library: it has no reserve of ours.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint left);
}

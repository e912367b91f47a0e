namespace Mirevo.Engine;

public static class DiskSpace
{
    /// <summary>The disk takes nothing more: what Linux, macOS and Windows say of it, and of a user who has used up their share.</summary>
    public static bool IsUsedUp(Exception error) =>
        error is IOException && (error.HResult & 0xFFFF) is var code
        && (OperatingSystem.IsWindows() ? code is 39 or 112 : code is 28 or 69 or 122);
}

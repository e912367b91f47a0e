namespace Mirevo.Core.Launching;

/// <summary>
/// Held by the application while it is open: a second one would save over what the first has saved. The system lets go of it
/// with the process, however that ends.
/// </summary>
public sealed class OnlyStart : IDisposable
{
    /// <summary>What the system says of a file that another process holds: Linux, macOS and Windows.</summary>
    private static readonly int[] _held = OperatingSystem.IsWindows() ? [32, 33] : [11, 35];

    private readonly FileStream? _file;

    private OnlyStart(FileStream? file) => _file = file;

    /// <returns>Null if the application is open already.</returns>
    public static OnlyStart? TryBegin(ApplicationFolders folders)
    {
        try
        {
            Directory.CreateDirectory(folders.Preferences);
            return new OnlyStart(new FileStream(Path.Combine(folders.Preferences, "open"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException error) when (_held.Contains(error.HResult & 0xFFFF))
        {
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return new OnlyStart(null); // A disk that takes nothing keeps nobody out.
        }
    }

    public void Dispose() => _file?.Dispose();
}

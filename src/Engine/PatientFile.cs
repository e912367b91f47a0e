namespace Mirevo.Engine;

/// <summary>
/// Reads, moves and deletes what something else may hold for a moment, such as a virus scanner: on Windows that fails until it lets
/// go. Whatever changes a file that was here before does so by way of this.
/// </summary>
public static class PatientFile
{
    /// <summary>Milliseconds, after ever longer ones: 1.3 s in all.</summary>
    private const int LongestWait = 640;

    public static string ReadText(string path) => Insist(() => File.ReadAllText(path));

    /// <summary>Replaces a file that is there already.</summary>
    public static void Move(string path, string target) => Insist(() => File.Move(path, target, overwrite: true));

    public static void MoveFolder(string path, string target) => Insist(() => Directory.Move(path, target));

    public static void Delete(string path) => Insist(() => File.Delete(path));

    /// <summary>With all that is in it. If there is none, nothing happens.</summary>
    public static void DeleteFolder(string path) => Insist(() =>
    {
        if (Directory.Exists(path))
            Directory.Delete(path, recursive: true);
    });

    private static void Insist(Action work) => Insist(() =>
    {
        work();
        return true;
    });

    private static T Insist<T>(Func<T> work)
    {
        for (int wait = 10; ; wait *= 2)
        {
            try
            {
                return work();
            }
            catch (Exception error) when (wait <= LongestWait && IsHeld(error))
            {
                Thread.Sleep(wait);
            }
        }
    }

    /// <summary>Access denied, in use, locked, or a folder with a file that is about to go.</summary>
    private static bool IsHeld(Exception error) =>
        OperatingSystem.IsWindows() && error is IOException or UnauthorizedAccessException && (error.HResult & 0xFFFF) is 5 or 32 or 33 or 145;
}

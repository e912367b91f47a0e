using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>Where the application keeps its files on this computer.</summary>
public sealed record ApplicationFolders
{
    /// <summary>Preferences and keys; no reset deletes this folder.</summary>
    public required string Preferences { get; init; }

    /// <summary>Sessions, recordings and documents.</summary>
    public required string PersistentData { get; init; }

    /// <summary>The usual places for the files of this user.</summary>
    public static ApplicationFolders OfThisUser() => new()
    {
        Preferences = Path.Combine(PreferencesRoot(), "Mirevo"),
        PersistentData = Path.Combine(PathOf(Environment.SpecialFolder.LocalApplicationData), "Mirevo"),
    };

    /// <summary>Both folders below one, for tests and trials.</summary>
    public static ApplicationFolders Below(string folder) => new()
    {
        Preferences = Path.Combine(folder, "preferences"),
        PersistentData = Path.Combine(folder, "data"),
    };

    /// <summary>Nobody else who uses this computer has anything to read here. A folder that exists already becomes so, too.</summary>
    public void MakePrivate()
    {
        foreach (string folder in new[] { Preferences, PersistentData })
        {
            try
            {
                Directory.CreateDirectory(folder);
                if (!OperatingSystem.IsWindows()) // There, it lies in the user's own folder.
                    File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warning("Files", $"{folder} cannot be closed to others: {error.Message}");
            }
        }
    }

    // On macOS the application data folder is the same for settings and data.
    private static string PreferencesRoot() => OperatingSystem.IsMacOS()
        ? Path.Combine(PathOf(Environment.SpecialFolder.UserProfile), "Library", "Preferences")
        : PathOf(Environment.SpecialFolder.ApplicationData);

    // Also on a new computer, where the folder is still missing.
    private static string PathOf(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);
}

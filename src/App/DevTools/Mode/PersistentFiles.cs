using Mirevo.Engine;

namespace Mirevo.DevTools.Mode;

/// <summary>Deletes what the application keeps on this computer, and nothing outside its own folder.</summary>
internal static class PersistentFiles
{
    public static void DeleteAll()
    {
        string folder = World.Current.Services.Get<ApplicationFolders>().PersistentData;
        List<string> kept = [];
        if (Directory.Exists(folder))
            Delete(new DirectoryInfo(folder), kept);
        MVLogger.Log(kept.Count == 0
            ? "Deleted all persistent data"
            : $"Deleted the persistent data except for:\n{string.Join('\n', kept)}");
    }

    /// <summary>Of a link only itself goes, wherever it leads.</summary>
    private static void Delete(FileSystemInfo item, List<string> kept)
    {
        try
        {
            if (item is DirectoryInfo { LinkTarget: null } folder)
            {
                foreach (var inside in folder.GetFileSystemInfos())
                    Delete(inside, kept);
                if (folder.EnumerateFileSystemInfos().Any())
                    return; // What is left in it has been named.
            }
            item.Delete();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            kept.Add($"{item.FullName}: {error.Message}");
        }
    }
}

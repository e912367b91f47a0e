using Mirevo.Engine;
using Mirevo.Engine.Hosting;

namespace Mirevo.Core;

/// <summary>Full paths of files that are named by where they lie; those that are full already stay as they are.</summary>
public static class PathUtils
{
    /// <summary>Below the authored content.</summary>
    public static string PathForFileInStreamingAssets(string filename) => ContentFolder.PathOf(filename);

    /// <summary>Beside the sessions.</summary>
    public static string PathForFileInCache(string filename) =>
        Path.Combine(World.Current.Services.Get<ApplicationFolders>().PersistentData, filename);
}

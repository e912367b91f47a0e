namespace Mirevo.Engine.Hosting;

/// <summary>Where the authored content lies: beside the program, or in the source tree above it.</summary>
public static class ContentFolder
{
    private static readonly Lazy<string> _root = new(Find);

    public static string Root => _root.Value;

    /// <summary>The full path of a file or folder such as "rooms/office.glb".</summary>
    public static string PathOf(string relative) => Path.Combine(Root, relative);

    private static string Find()
    {
        for (string? folder = AppContext.BaseDirectory; folder is not null; folder = Path.GetDirectoryName(folder))
        {
            string content = Path.Combine(folder, "content");
            if (Directory.Exists(content))
                return content;
        }
        throw new DirectoryNotFoundException($"There is no content folder beside or above {AppContext.BaseDirectory}.");
    }
}

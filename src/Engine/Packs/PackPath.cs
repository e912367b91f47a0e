namespace Mirevo.Engine.Packs;

/// <summary>Keeps what packs name within their own folder, on every system.</summary>
internal static class PackPath
{
    /// <summary>It can name a folder.</summary>
    public static bool IsName(string text) =>
        text.Length is > 0 and <= 100 && text[0] != '.' && text[^1] != '.'
        && text.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_' or '.');

    /// <summary>A path below a folder: no way up, no drive, no other system's separator.</summary>
    public static bool IsInside(string path) =>
        path.Split('/').All(static part => part.Length > 0 && part[^1] is not ('.' or ' '))
        && !path.Any(static letter => letter is '\\' or ':' || char.IsControl(letter));

    /// <summary>The full path on this system; throws for one that leads out of the folder.</summary>
    public static string Below(string folder, string path) => IsInside(path)
        ? Path.Combine([folder, .. path.Split('/').Select(FileNames.Fit)])
        : throw new PackException($"\"{path}\" leads out of its pack.");
}

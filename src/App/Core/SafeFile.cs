using System.Security.Cryptography;
using System.Text;
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Core;

/// <summary>Replaces files as a whole: whatever happens meanwhile, the old or the new text is there.</summary>
public static class SafeFile
{
    public static void WriteText(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    /// <returns>False if the disk does not take it; the log says why.</returns>
    public static bool TryWriteText(string path, string text) => TryWrite(path, Encoding.UTF8.GetBytes(text));

    /// <returns>False if the disk does not take it; the log says why.</returns>
    public static bool TryWrite(string path, byte[] content)
    {
        try
        {
            Write(path, content);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("Files", $"{path} could not be written", error);
            return false;
        }
    }

    /// <summary>Reads a file that may be damaged, or another user's: then it is kept aside, and the log says why.</summary>
    /// <param name="isLost">True if there was something that could not be read.</param>
    public static T? TryRead<T>(string path, Func<string, T?> parse, out bool isLost)
        where T : class
    {
        isLost = false;
        if (!Path.Exists(path))
            return null;
        try
        {
            if (parse(PatientFile.ReadText(path)) is { } read)
                return read;
            Log.Warning("Files", $"{path} is damaged: it holds nothing usable");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException or FormatException or CryptographicException)
        {
            Log.Warning("Files", $"{path} is damaged or not this user's, what it held starts anew: {error.Message}");
        }
        isLost = true;
        KeepDamaged(path);
        return null;
    }

    /// <summary>Puts a file that cannot be read out of the way, so that somebody can still look into it.</summary>
    public static void KeepDamaged(string path)
    {
        try
        {
            PatientFile.Move(path, path + ".damaged");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("Files", $"{path} stays where it is: {error.Message}");
        }
    }

    private static void Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string temporary = path + ".new";
        using (var file = new FileStream(temporary, ForThisUser()))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        PatientFile.Move(temporary, path);
    }

    private static FileStreamOptions ForThisUser()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }
}

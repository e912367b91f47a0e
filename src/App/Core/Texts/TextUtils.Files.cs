using Mirevo.Engine;

namespace Mirevo.Core.Texts;

public static partial class TextUtils
{
    /// <summary>Reads a text file by its path below the content folder. Null if that fails, which is logged.</summary>
    public static async Task<string?> LoadText(string filepath)
    {
        try
        {
            return await File.ReadAllTextAsync(PathUtils.PathForFileInStreamingAssets(filepath));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("Texts", error.Message);
            return null;
        }
    }
}

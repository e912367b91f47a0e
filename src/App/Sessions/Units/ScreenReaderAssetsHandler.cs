using System.IO.Compression;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;

namespace Mirevo.Sessions.Units;

/// <summary>Fetches the recordings of a bank once, and keeps them in a folder of their own.</summary>
public static class ScreenReaderAssetsHandler
{
    private static string Root => Path.Combine(World.Current.Services.Get<ApplicationFolders>().PersistentData, "ScreenReader");

    /// <summary>Ends without an exception in any case: what is missing is spoken by the computer.</summary>
    public static async Task DownloadScreenReaderAssets_Async(ScreenReaderBank? bank)
    {
        if (bank is null || AppSettings.Features.VR || Keys.ScreenReaderAddress.Value.Length == 0 || File.Exists(ArchiveOf(bank)))
            return;
        try
        {
            await Fetch(bank, ArchiveOf(bank), FolderOf(bank));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException
            or HttpRequestException or OperationCanceledException or InvalidOperationException)
        {
            MVLogger.Error("ScreenReader", $"The recordings \"{bank.FileName}\" could not be fetched: {error.Message}");
        }
    }

    /// <summary>The recording of a clip in a language; null if there is none.</summary>
    public static string? FindClip(ScreenReaderBank bank, string locale, string clipID)
    {
        string path = Path.Combine(FolderOf(bank), locale, clipID.Replace('/', '-'));
        return File.Exists($"{path}.ogg") ? $"{path}.ogg" : File.Exists($"{path}.wav") ? $"{path}.wav" : null;
    }

    /// <summary>What cannot be deleted now stays until the next time.</summary>
    public static void ClearScreenReaderCache()
    {
        if (!Directory.Exists(Root))
            return;
        try
        {
            Array.ForEach(Directory.GetFiles(Root), PatientFile.Delete); // Without its archive, a bank is fetched again.
            PatientFile.DeleteFolder(Root);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            MVLogger.Error("ScreenReader", $"Old recordings could not be deleted: {error.Message}");
        }
    }

    /// <summary>The name leads nowhere else, whatever the bank says.</summary>
    private static string FolderOf(ScreenReaderBank bank) => Path.Combine(Root, FileNames.Fit(Path.GetFileName(bank.FileName)));

    private static string ArchiveOf(ScreenReaderBank bank) => $"{FolderOf(bank)}.zip";

    /// <summary>The archive gets its name last: whatever was interrupted is fetched again.</summary>
    private static async Task Fetch(ScreenReaderBank bank, string archive, string folder)
    {
        using var client = new HttpClient(WebAccess.MakeHandler()) { Timeout = TimeSpan.FromMinutes(2) };
        byte[] bytes = await client.GetByteArrayAsync(bank.DownloadLink);
        string incoming = $"{archive}.{Guid.NewGuid():N}";
        await Task.Run(() =>
        {
            Directory.CreateDirectory(folder);
            File.WriteAllBytes(incoming, bytes);
            try
            {
                ZipFile.ExtractToDirectory(incoming, folder, overwriteFiles: true);
                PatientFile.Move(incoming, archive);
            }
            finally
            {
                PatientFile.Delete(incoming);
            }
        });
    }
}

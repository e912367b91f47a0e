using Mirevo.Backend.Endpoints;
using Mirevo.Core.Content;

namespace Mirevo.Backend.Client;

/// <summary>The kinds of files that the backend fetches.</summary>
public enum FileType
{
    spreadsheet,
}

/// <summary>Gets the tables that authors keep in a spreadsheet. The backend reads it for us.</summary>
public static class GoogleSheetsDownloader
{
    /// <returns>The sheet as <see cref="CSVUtility"/> reads it; null, after an entry in the log, if it cannot be had.</returns>
    public static async Task<string?> Download(FileType type, string spreadsheetId, string sheetName)
    {
        var reply = await APIHelper.Post<APIDataWrapper<string>>(
            PostFilesDownloadRequest.Url(),
            new PostFilesDownloadRequest(type.ToString(), $"{spreadsheetId},{sheetName}"),
            NetworkConnections.Service.Mirevo);
        if (reply?.Data is null)
            MVLogger.Log($"Failed to download {sheetName} sheet data", LogClassification.Error);
        return reply?.Data;
    }

    /// <summary>Gets the sheet as records, whose members its first row names.</summary>
    /// <returns>True after <paramref name="onSuccess"/>, false after <paramref name="onError"/>.</returns>
    public static async Task<bool> DownloadAndDeserialize<T>(
        FileType type, string spreadsheetId, string sheetName, Action<List<T>>? onSuccess = null, Action<string>? onError = null)
        where T : class
    {
        if (await Download(type, spreadsheetId, sheetName) is not { } table)
        {
            onError?.Invoke("Failed to get response from server");
            return false;
        }
        try
        {
            onSuccess?.Invoke(CSVUtility.DeserializeCSV<T>(table));
            return true;
        }
        catch (Exception error)
        {
            onError?.Invoke($"Failed to deserialize data: {error.Message}");
            return false;
        }
    }
}

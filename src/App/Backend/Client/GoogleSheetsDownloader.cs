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
}

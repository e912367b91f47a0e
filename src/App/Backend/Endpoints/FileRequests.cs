using Mirevo.Backend.Client;

namespace Mirevo.Backend.Endpoints;

/// <summary>Has the backend fetch a file of the authors, whose text comes in an <see cref="APIDataWrapper{T}"/>.</summary>
/// <param name="Type">"spreadsheet".</param>
/// <param name="Path">The spreadsheet's id and the name of a sheet, with a comma between them.</param>
public sealed record PostFilesDownloadRequest(string Type, string Path)
{
    public static string Url() => "files";
}

/// <summary>Sends the log of a device to the developers.</summary>
public sealed record DebugTranscriptUpload(string Content, string AppVersion, string DeviceType)
{
    public static string Url() => "logs";
}

/*
 * Sends reports to the issue tracker in two steps: SendFile uploads one file and returns its
 * number, and SendStory posts the report as JSON with the numbers that the caller has gathered.
 * CanBeSent tells beforehand whether host and token are set. A refusal is logged and comes back as
 * null or false, not as an exception.
 */
using Mirevo.Backend.Client;
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.DevTools.Reports;

/// <param name="ID">The tracker's number of a file that it has taken.</param>
public sealed record ShortcutImageUploadResponse([property: JsonProperty("id")] int ID)
{
    /// <summary>
    /// Put together on each read, so a changed host counts from the next request on.
    /// </summary>
    public static string Url => $"{Keys.TrackerHost.Value}/api/v3/files";
}

/// <summary>What the tracker makes a story of.</summary>
public sealed record ShortcutFeedbackUpload(
    [property: JsonProperty("name")] string Name,
    [property: JsonProperty("epic_id")] string EpicID,
    [property: JsonProperty("project_id")] string ProjectID,
    [property: JsonProperty("description")] string Description,
    [property: JsonProperty("file_ids")] IReadOnlyList<int> FileIDs)
{
    public static string Url => $"{Keys.TrackerHost.Value}/api/v3/stories";
}

/// <summary>Sends a report to the issue tracker. Files that do not arrive keep nothing else back.</summary>
internal static class FeedbackReport
{
    private const string PROJECT_ID = "2";

    /// <summary>Without these settings there is nowhere to send it.</summary>
    public static bool CanBeSent => Keys.TrackerHost.Value.Length > 0 && Keys.TrackerToken.Value.Length > 0;

    /// <summary>
    /// Built anew for each request from the token that is set at that moment.
    /// </summary>
    private static KeyValuePair<string, string>[] Headers => [new("Shortcut-Token", Keys.TrackerToken.Value)];

    private static RestClient Client => World.Current.Services.Get<RestClient>();

    /// <returns>Null if the tracker did not take it.</returns>
    public static async Task<int?> SendFile(string path)
    {
        try
        {
            // The file is read into memory as a whole and goes into the form field "file" under
            // its bare name, without its folder.
            using var body = new MultipartFormDataContent
            {
                { new ByteArrayContent(await File.ReadAllBytesAsync(path)), "file", Path.GetFileName(path) },
            };
            var reply = await Client.SendContent(HttpMethod.Post, ShortcutImageUploadResponse.Url, Headers, body);
            var (files, problem) = reply.Read<List<ShortcutImageUploadResponse>>();
            // The tracker answers with a list, and only a single entry with a positive ID counts
            // as taken. No list, an empty one, several entries or an ID of 0 go on to the error
            // and return null.
            if (files is [{ ID: > 0 } file])
                return file.ID;
            MVLogger.Error("Report", $"The tracker did not take {Path.GetFileName(path)}: {problem}");
        }
        catch (IOException error)
        {
            // A file that is missing or locked ends here, so the caller can go on with the others.
            MVLogger.Error("Report", $"{Path.GetFileName(path)} cannot be read: {error.Message}");
        }
        return null;
    }

    public static async Task<bool> SendStory(string comment, string epicID, string description, IReadOnlyList<int> files)
    {
        // The comment becomes the story's name. An empty list of files is sent as such, so a
        // report can go out even if no upload succeeded.
        var story = new ShortcutFeedbackUpload(comment, epicID, PROJECT_ID, description, files);
        var reply = await Client.Send(HttpMethod.Post, ShortcutFeedbackUpload.Url, Headers, JsonConvert.SerializeObject(story));
        if (!reply.Succeeded)
            MVLogger.Error("Report", $"The tracker did not take the report: {reply.Message}");
        return reply.Succeeded;
    }
}

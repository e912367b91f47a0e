using Mirevo.Backend.Client;
using Mirevo.Backend.Endpoints;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Documents;

/// <summary>
/// The learner's own documents: a list at the backend, and on this computer what was presented of them, which goes with the
/// learner.
/// </summary>
public sealed class DocumentManager : Singleton<DocumentManager>
{
    public const string USER_DIRECTORY = "UserDocuments";

    /// <summary>Ends the name of a file that is not here as a whole yet.</summary>
    private const string Unfinished = ".part";

    private HttpClient? _web;

    /// <summary>The last list that came. Documents with names that no file can have are left out.</summary>
    public IReadOnlyList<UserDocument> UserDocumentsOnServer { get; private set; } = [];

    /// <summary>Where a document lies once it is here: below the folder, by its time and its name.</summary>
    public static string PathOf(UserDocument document) => Path.Combine(GetUserDocumentsPath(), UniqueIDOf(document), NameOf(document)!);

    public static string UniqueIDOf(UserDocument document) => TextUtils.RemoveSpecialCharactersFromString(document.EffectiveCreated ?? "");

    public static string GetUserDocumentsPath() => PathUtils.PathForFileInCache(USER_DIRECTORY);

    /// <summary>Fetches the list, and removes files from this computer that are not on it. Throws if that fails.</summary>
    /// <param name="ids">None stand for all.</param>
    public async Task GetUserDocumentsFromServerAsync(IReadOnlyCollection<string> ids, CancellationToken token)
    {
        var reply = await DirectCalls.Get(GetUserDocumentsResponse.Url(ids), RequestHeaders.Full(), token: token);
        var (list, problem) = reply.Read<APIDataWrapper<UserDocument[]>>();
        if (list?.Data is not { } documents)
            throw new IOException($"Failed to get user documents from server: {problem}");
        UserDocumentsOnServer = [.. documents.Where(static document => NameOf(document) is not null)];
        SynchroniseLocalFilesWithServer();
    }

    /// <summary>The web page on which this learner adds documents, for a browser that opens it once. Null without an answer.</summary>
    public static async Task<string?> FindUploadPageAsync(string path) =>
        (await DirectCalls.Get(path, RequestHeaders.Full())).Read<GetUploadPageResponse>().Record?.Url;

    /// <summary>Throws if the document does not come as a whole; then nothing of it is here.</summary>
    public async Task DownloadFileAsync(UserDocument document, CancellationToken token)
    {
        string path = PathOf(document);
        try
        {
            if (!Uri.TryCreate(document.Url, UriKind.Absolute, out var address)
                || (address.Scheme != Uri.UriSchemeHttp && address.Scheme != Uri.UriSchemeHttps))
                throw new IOException("The address is none of the web.");
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            _web ??= new HttpClient(WebAccess.MakeHandler());
            using (var reply = await _web.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, token))
            {
                reply.EnsureSuccessStatusCode();
                await using var file = File.Create(path + Unfinished);
                await reply.Content.CopyToAsync(file, token);
            }
            PatientFile.Move(path + Unfinished, path);
            MVLogger.Log("File successfully downloaded and saved", LogClassification.Network);
        }
        catch (Exception error) when (!token.IsCancellationRequested
            && error is IOException or HttpRequestException or UnauthorizedAccessException or OperationCanceledException)
        {
            MVLogger.Log($"Failed to download file: {error.Message}", LogClassification.Error);
            throw new IOException($"Failed to download file: {error.Message}", error);
        }
        finally
        {
            RemoveFile(path + Unfinished);
        }
    }

    /// <summary>Leaves no document on this computer.</summary>
    public static void RemoveUserFiles()
    {
        try
        {
            PatientFile.DeleteFolder(GetUserDocumentsPath());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            MVLogger.Error("Documents", $"Documents could not be deleted: {error.Message}");
        }
    }

    protected override void OnStart() => UserProfileManager.Instance?.OnProfileReplaced += ForgetUser;

    protected override void OnDestroy()
    {
        UserProfileManager.Instance?.OnProfileReplaced -= ForgetUser;
        _web?.Dispose();
        base.OnDestroy();
    }

    /// <summary>If the next learner's list cannot be had, they must not find this one.</summary>
    private void ForgetUser()
    {
        UserDocumentsOnServer = [];
        RemoveUserFiles();
    }

    /// <summary>The last part of a name that comes from outside, which may be written for another system; null if it names no file.</summary>
    private static string? NameOf(UserDocument document)
    {
        string name = (document.Name ?? "").Split('/', '\\')[^1];
        return name is "" or "." or ".." || name.Contains('\0') ? null : FileNames.Fit(name);
    }

    private static void RemoveFile(string path)
    {
        string folder = Path.GetDirectoryName(path)!;
        if (!Directory.Exists(folder))
            return;
        PatientFile.Delete(path);
        if (!Directory.EnumerateFileSystemEntries(folder).Any())
            PatientFile.DeleteFolder(folder);
    }

    private void SynchroniseLocalFilesWithServer()
    {
        if (!Directory.Exists(GetUserDocumentsPath()))
            return;
        var known = UserDocumentsOnServer.Select(PathOf).ToHashSet(StringComparer.Ordinal);
        foreach (string file in Directory.GetFiles(GetUserDocumentsPath(), "*", SearchOption.AllDirectories).Where(file => !known.Contains(file)))
            RemoveFile(file);
    }
}

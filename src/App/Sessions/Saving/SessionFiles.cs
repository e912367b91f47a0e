using System.Security.Cryptography;
using System.Text;
using Mirevo.Engine;
using Mirevo.LocalServices.Profiles;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Saving;

/// <summary>The sessions that are kept on this computer, an enciphered file each.</summary>
public sealed class SessionFiles(ApplicationFolders folders)
{
    private const string Prefix = "session_";
    private const string Extension = ".json";

    private readonly string _folder = folders.PersistentData;

    // PERF: reading a large session takes longer than writing it, and a unit saves at every checkpoint.
    private readonly Dictionary<string, UnitProgress> _progress = [];

    /// <summary>What the disk did not take, by path.</summary>
    private readonly Dictionary<string, Session> _waiting = [];

    public static SessionFiles Current => World.Current.Services.Get<SessionFiles>();

    /// <summary>Tells other programs on this computer what is played; see <see cref="JsonSessionStatusWriter"/>.</summary>
    public string StatusPath => Path.Combine(_folder, $"{Prefix}status{Extension}");

    /// <summary>Ids come from servers and authors, so whatever could mean something in a path is escaped.</summary>
    public string PathOf(LocalSessionID id) =>
        Path.Combine(_folder, $"{Prefix}{Uri.EscapeDataString(id).Replace("~", "%7E", StringComparison.Ordinal)}{Extension}");

    /// <summary>Null if there is none, or none that can be read: the log tells which.</summary>
    public Session? Read(string path)
    {
        if (_waiting.TryGetValue(path, out var newer))
            return Session.FromJson(Session.ToJson(newer)); // As from a file: whoever reads it has one of their own.
        if (!File.Exists(path))
            return null;
        try
        {
            return Session.FromJson(EncryptionHelper.DecryptAES(PatientFile.ReadText(path)));
        }
        catch (Exception error) when (error is JsonException or CryptographicException or IOException
            or UnauthorizedAccessException)
        {
            MVLogger.Error("Sessions", $"{path} cannot be read and is left out: {error.Message}");
            return null;
        }
    }

    /// <summary>Of two sessions with one id the one that counts stays; see <see cref="UnitProgress"/>.</summary>
    /// <returns>The path of the session's file.</returns>
    public string Save(Session session)
    {
        string path = PathOf(LocalSessionID.Of(session));
        var progress = session.Progress;
        if (ProgressOfSaved(path) is { } saved && !progress.CountsOver(saved, World.Current.Clock.UtcNow))
            return path;
        if (SafeFile.TryWrite(path, EncryptionHelper.EncryptAES(Encoding.UTF8.GetBytes(Session.ToJson(session)))))
        {
            _progress[path] = progress;
            _waiting.Remove(path);
        }
        else
        {
            _waiting[path] = session;
        }
        return path;
    }

    /// <returns>False if the disk still takes nothing.</returns>
    public bool TrySaveWaiting()
    {
        foreach (var session in _waiting.Values.ToList())
            Save(session);
        return _waiting.Count == 0;
    }

    public List<Session> ReadAll() =>
        [.. Files().Union(_waiting.Keys).Where(path => path != StatusPath).Select(Read).OfType<Session>()];

    /// <summary>Deletes the status, too.</summary>
    public void DeleteAll()
    {
        MVLogger.Log($"Removing sessions from {_folder}");
        foreach (string path in Files())
            Delete(path);
        _progress.Clear();
        _waiting.Clear();
    }

    /// <summary>Moves all sessions to a folder, or those that lie there back.</summary>
    public void Move(string folder, bool isBack)
    {
        TrySaveWaiting();
        Directory.CreateDirectory(folder);
        var (from, to) = isBack ? (folder, _folder) : (_folder, folder);
        foreach (string path in Files(from).Where(path => path != StatusPath))
            TryMove(path, Path.Combine(to, Path.GetFileName(path)));
        _progress.Clear();
        _waiting.Clear();
    }

    private static void TryMove(string path, string target)
    {
        try
        {
            PatientFile.Move(path, target);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            MVLogger.Error("Sessions", $"{path} could not be moved", error);
        }
    }

    /// <summary>Whoever signs out must get out, even if some program holds a file.</summary>
    private static void Delete(string path)
    {
        try
        {
            PatientFile.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            MVLogger.Error("Sessions", $"{path} could not be deleted", error);
        }
    }

    /// <summary>Null for no session. A file that cannot be read makes room for the next one, and is kept.</summary>
    private UnitProgress? ProgressOfSaved(string path)
    {
        if (_progress.TryGetValue(path, out var known))
            return known;
        if (Read(path) is { } saved)
            return _progress[path] = saved.Progress;
        if (File.Exists(path))
            SafeFile.KeepDamaged(path);
        return null;
    }

    private IEnumerable<string> Files() => Files(_folder);

    private static IEnumerable<string> Files(string folder) =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, $"{Prefix}*{Extension}") : [];
}

using System.Security.Cryptography;
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Saving;

/// <summary>The sessions that are kept on this computer, an enciphered file each.</summary>
public sealed class SessionFiles(ApplicationFolders folders)
{
    private const string Prefix = "session_";
    private const string Extension = ".json";

    private readonly string _folder = folders.PersistentData;

    /// <summary>Tells other programs on this computer what is played; see <see cref="JsonSessionStatusWriter"/>.</summary>
    public string StatusPath => Path.Combine(_folder, $"{Prefix}status{Extension}");

    /// <summary>Ids come from servers and authors, so whatever could mean something in a path is escaped.</summary>
    public string PathOf(LocalSessionID id) =>
        Path.Combine(_folder, $"{Prefix}{Uri.EscapeDataString(id).Replace("~", "%7E", StringComparison.Ordinal)}{Extension}");

    /// <summary>Null if there is none, or none that can be read: the log tells which.</summary>
    public Session? Read(string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            return Session.FromJson(EncryptionHelper.DecryptAES(File.ReadAllText(path)));
        }
        catch (Exception error) when (error is JsonException or CryptographicException or IOException
            or UnauthorizedAccessException)
        {
            Log.Error("Sessions", $"{path} cannot be read and is left out: {error.Message}");
            return null;
        }
    }

    /// <summary>Of two sessions with one id the one that started later stays.</summary>
    public string Save(Session session)
    {
        string path = PathOf(LocalSessionID.Of(session));
        if (Read(path) is { } saved)
        {
            if (IsNewer(saved, session))
                return path;
        }
        else if (File.Exists(path))
        {
            SafeFile.KeepDamaged(path);
        }
        SafeFile.TryWriteText(path, EncryptionHelper.EncryptAES(Session.ToJson(session)));
        return path;
    }

    public List<Session> ReadAll() =>
        [.. Files().Where(path => path != StatusPath).Select(Read).OfType<Session>()];

    /// <summary>Deletes the status, too.</summary>
    public void DeleteAll()
    {
        MVLogger.Log($"Removing sessions from {_folder}");
        foreach (string path in Files())
            File.Delete(path);
    }

    // A clock that was wrong must not keep all later sessions from being saved.
    private static bool IsNewer(Session saved, Session session)
    {
        var start = saved.StartDateTime.ToUniversalTime();
        return start > session.StartDateTime.ToUniversalTime() && start <= World.Current.Clock.UtcNow;
    }

    private IEnumerable<string> Files() =>
        Directory.Exists(_folder) ? Directory.GetFiles(_folder, $"{Prefix}*{Extension}") : [];
}

using System.Text;
using Mirevo.Engine;
using Mirevo.Sessions.Profiles;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Saving;

/// <summary>
/// What somebody has practised here without an account, for as long as somebody is signed in: their sessions and their profile,
/// in a folder of their own. Whatever ends the application meanwhile, its next start finds all of it.
/// </summary>
internal static class PutByPractice
{
    private static string Folder => PathUtils.PathForFileInCache("without account");

    private static string ProfilePath => Path.Combine(Folder, "profile.json");

    public static void Keep(UserProfile profile)
    {
        Write(ProfilePath, JsonConvert.SerializeObject(profile));
        SessionFiles.Current.Move(Folder, isBack: false);
    }

    /// <summary>The same, and the sessions are still in use.</summary>
    public static void KeepCopy(UserProfile profile)
    {
        Write(ProfilePath, JsonConvert.SerializeObject(profile));
        var files = SessionFiles.Current;
        foreach (var session in files.ReadAll())
            Write(Path.Combine(Folder, Path.GetFileName(files.PathOf(LocalSessionID.Of(session)))), Session.ToJson(session));
    }

    /// <param name="save">Gets the profile before it is gone from here.</param>
    /// <returns>False if nothing was put by.</returns>
    public static bool TakeBack(Action<UserProfile> save)
    {
        if (!Directory.Exists(Folder) || !Directory.EnumerateFiles(Folder).Any()) // On Windows an empty one may stay for a while.
            return false;
        var profile = SafeFile.TryRead(ProfilePath, static text => JsonConvert.DeserializeObject<UserProfile>(EncryptionHelper.DecryptAES(text)), out _);
        SessionFiles.Current.Move(Folder, isBack: true);
        save(profile ?? new UserProfile());
        Delete();
        return true;
    }

    public static void Delete()
    {
        try
        {
            PatientFile.DeleteFolder(Folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("Sessions", $"{Folder} could not be deleted", error);
        }
    }

    private static void Write(string path, string text) =>
        SafeFile.TryWrite(path, EncryptionHelper.EncryptAES(Encoding.UTF8.GetBytes(text)));
}

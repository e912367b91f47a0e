using Mirevo.Analysis.Takes;
using Mirevo.Avatars.Motion;
using Mirevo.Backend.Client;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Newtonsoft.Json;

namespace Mirevo.Dialogs.Recording;

/// <summary>The files of one recorded conversation, which only this user can read. Any thread may read them.</summary>
internal sealed class RecordingFolder(string path)
{
    private const string SessionFile = "dialogSessionData.json";

    /// <summary>Where all recorded conversations lie.</summary>
    public static string RootOf(ApplicationFolders folders) => Path.Combine(folders.PersistentData, "DialogRecordings");

    public static RecordingFolder Of(ApplicationFolders folders, string sessionId) =>
        new(PathOf(RootOf(folders), $"DialogSession_{sessionId}"));

    public void Create()
    {
        Create(Path.GetDirectoryName(path)!);
        Create(path);
    }

    public void Write(DialogSessionData session) => Write(SessionFile, session);

    /// <param name="take">What was measured of the answer, if anything was.</param>
    public void Write(UserDialogTurnData turn, UserPerformanceTake? take)
    {
        if (take is null)
            Write(turn.AudioFileName, turn.UserAudio);
        else
            take.SaveToDevice(PathOf(turn.DataFileName), PathOf(turn.AudioFileName));
        Write(NameOf(turn.TurnId, turn.TurnType), turn);
    }

    public void Write(CharacterDialogTurnData turn)
    {
        turn.AudioFileName = turn.CharacterAudio is null ? "" : $"character_audio_{turn.TurnId}.wav";
        Write(turn.AudioFileName, turn.CharacterAudio);
        Write(NameOf(turn.TurnId, turn.TurnType), turn);
    }

    /// <returns>Null if there is no such file.</returns>
    public DialogSessionData? ReadSession() => Read<DialogSessionData>(SessionFile);

    /// <param name="withContent">False leaves out sound and movement, which take time to read.</param>
    /// <returns>Null if there is no such turn.</returns>
    public DialogTurnData? ReadTurn(string id, DialogTurnType type, bool withContent)
    {
        string name = NameOf(id, type);
        if (type == DialogTurnType.User)
        {
            var answer = Read<UserDialogTurnData>(name);
            if (withContent && answer is not null)
                (answer.UserAudio, answer.Motion) = (ReadSound(answer.AudioFileName), Read<Measured>(answer.DataFileName)?.Motion);
            return answer;
        }
        var reply = Read<CharacterDialogTurnData>(name);
        if (withContent)
            reply?.CharacterAudio = ReadSound(reply.AudioFileName);
        return reply;
    }

    private static string NameOf(string id, DialogTurnType type) => type == DialogTurnType.User ? $"user_turn_{id}.json" : $"character_turn_{id}.json";

    private static void Create(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    private static string PathOf(string folder, string name) => name == Path.GetFileName(name)
        ? Path.Combine(folder, name)
        : throw new InvalidDataException("A recorded conversation names a file outside of its folder.");

    private string PathOf(string name) => PathOf(path, name);

    /// <returns>Null if there is none, or none that can be read: what was said can still be shown.</returns>
    private AudioClip? ReadSound(string name)
    {
        string file = PathOf(name);
        try
        {
            return File.Exists(file) ? WavReader.Read(File.ReadAllBytes(file), name) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Error("Dialogs", $"The sound {name} cannot be read: {error.Message}");
            return null;
        }
    }

    private T? Read<T>(string name) where T : class =>
        File.Exists(PathOf(name)) ? JsonConvert.DeserializeObject<T>(File.ReadAllText(PathOf(name))) : null;

    private void Write(string name, AudioClip? sound)
    {
        if (sound is not null)
            File.WriteAllBytes(PathOf(name), WavWriter.Write(sound));
    }

    private void Write(string name, object content) => File.WriteAllText(PathOf(name), RecordJson.Write(content, Formatting.Indented));

    /// <summary>What a replay needs of all that was measured.</summary>
    private sealed record Measured(CaptureSession? Motion);
}

using Mirevo.Analysis.Takes;
using Mirevo.Backend.Client;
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
        var file = new UserTurnFile
        {
            TurnId = turn.TurnId,
            TurnType = turn.TurnType,
            StartTime = turn.StartTime,
            Duration = turn.Duration,
            RecordedAt = turn.RecordedAt,
            Transcript = turn.Transcript,
            DataFileName = $"user_data_{turn.TurnId}.json",
            AudioFileName = $"user_audio_{turn.TurnId}.wav",
        };
        if (take is not null)
            take.SaveToDevice(PathOf(file.DataFileName), PathOf(file.AudioFileName));
        else if (turn.UserAudio is { } sound)
            File.WriteAllBytes(PathOf(file.AudioFileName), WavWriter.Write(sound));
        Write($"user_turn_{turn.TurnId}.json", file);
    }

    public void Write(CharacterDialogTurnData turn)
    {
        var file = new CharacterTurnFile
        {
            TurnId = turn.TurnId,
            TurnType = turn.TurnType,
            StartTime = turn.StartTime,
            Duration = turn.Duration,
            RecordedAt = turn.RecordedAt,
            CharacterName = turn.CharacterName,
            CharacterType = turn.CharacterType,
            SpeechPartData = turn.SpeechPartData,
            AudioFileName = turn.CharacterAudio is null ? "" : $"character_audio_{turn.TurnId}.wav",
        };
        if (turn.CharacterAudio is { } sound)
            File.WriteAllBytes(PathOf(file.AudioFileName), WavWriter.Write(sound));
        Write($"character_turn_{turn.TurnId}.json", file);
    }

    /// <returns>Null if there is no such file.</returns>
    public DialogSessionData? ReadSession() => Read<DialogSessionData>(SessionFile);

    /// <param name="withContent">False leaves out sound and movement, which take time to read.</param>
    /// <returns>Null if there is no such turn.</returns>
    public DialogTurnData? ReadTurn(string id, DialogTurnType type, bool withContent) =>
        type == DialogTurnType.User ? ReadUserTurn(id, withContent) : ReadCharacterTurn(id, withContent);

    private static void Create(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    private static string PathOf(string folder, string name) => name is not ("" or "." or "..") && name == Path.GetFileName(name)
        ? Path.Combine(folder, name)
        : throw new InvalidDataException("A recorded conversation names a file outside of its folder.");

    private string PathOf(string name) => PathOf(path, name);

    private UserDialogTurnData? ReadUserTurn(string id, bool withContent)
    {
        if (Read<UserTurnFile>($"user_turn_{id}.json") is not { } file)
            return null;
        var turn = new UserDialogTurnData
        {
            TurnId = id,
            StartTime = file.StartTime,
            Duration = file.Duration,
            RecordedAt = file.RecordedAt,
            Transcript = file.Transcript ?? "",
        };
        if (!withContent)
            return turn;
        turn.UserAudio = ReadSound(file.AudioFileName);
        if (Read<UserDataFile>(file.DataFileName) is { } data)
        {
            turn.Motion = data.Motion;
            if (turn.Transcript.Length == 0)
                turn.Transcript = (string?)data.TranscriptMetric?["transcript"] ?? "";
        }
        return turn;
    }

    private CharacterDialogTurnData? ReadCharacterTurn(string id, bool withContent)
    {
        if (Read<CharacterTurnFile>($"character_turn_{id}.json") is not { } file)
            return null;
        return new CharacterDialogTurnData
        {
            TurnId = id,
            StartTime = file.StartTime,
            Duration = file.Duration,
            RecordedAt = file.RecordedAt,
            CharacterName = file.CharacterName,
            CharacterType = file.CharacterType,
            SpeechPartData = file.SpeechPartData,
            CharacterAudio = withContent && file.AudioFileName.Length > 0 ? ReadSound(file.AudioFileName) : null,
        };
    }

    private AudioClip? ReadSound(string name) =>
        File.Exists(PathOf(name)) ? WavReader.Read(File.ReadAllBytes(PathOf(name)), name) : null;

    private T? Read<T>(string name) where T : class =>
        File.Exists(PathOf(name)) ? JsonConvert.DeserializeObject<T>(File.ReadAllText(PathOf(name))) : null;

    private void Write(string name, object content) => File.WriteAllText(PathOf(name), RecordJson.Write(content, Formatting.Indented));
}

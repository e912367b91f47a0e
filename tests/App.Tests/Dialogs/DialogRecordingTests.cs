/*
 * Checks how spoken turns are recorded to disk and read back. xUnit builds a new instance for each
 * test, so each one begins with a freshly opened session named "test". A test starts a turn, fills
 * it through the object it gets back, and stops or cancels it. It then lists the session with
 * LoadTurns and fetches single turns through the Load helper. Some tests spoil the stored files in
 * between, and the last one follows the folder through the ways it gets deleted.
 */
using System.Text.RegularExpressions;
using Mirevo.Analysis.Reports;
using Mirevo.App.Tests.Voice;
using Mirevo.Dialogs.Recording;
using Mirevo.People;
using Mirevo.Sessions.Scripts;

namespace Mirevo.App.Tests.Dialogs;

public sealed class DialogRecordingTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly DialogRecordingManager _recording;

    public DialogRecordingTests()
    {
        var managers = new SceneObject("Managers");
        managers.Add<ReportManager>();
        _recording = managers.Add<DialogRecordingManager>();
        _recording.InitializeSession("test");
    }

    /// <summary>
    /// Session and turn files may lie in folders below this one, so the tests search it with
    /// AllDirectories.
    /// </summary>
    private string Root => Path.Combine(_app.Folder, "data", "DialogRecordings");

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TurnsComeBackAsTheyWereSaid()
    {
        var reply = _recording.StartCharacterTurn("Grace")!;
        Assert.Null(_recording.StartUserTurn()); // One at a time.
        reply.SetAudioClip(SoundApp.Tone("hello", 2));
        reply.SetSpeechPartData(new SpeechPart
        {
            Id = "hello",
            Character = "Grace",
            Transcript = "Hello.",
            Animations = [new AvatarDirection { Subject = "Grace", Animation = "talk", Emotion = Emotions.Happy }],
        });
        _recording.StopTurn();
        _recording.StartUserTurn();
        // A cancelled turn must leave no trace: the list read below holds just the character's
        // turn and the typed one. Cancelling also frees the place for the next turn, since a
        // second turn is refused while one is open.
        _recording.CancelTurn();
        _recording.StartUserTurn()!.SetUserTranscript("Good morning, Grace.");
        _app.Run(30); // Somebody types slowly.
        _recording.StopTurn();

        var turns = _recording.LoadTurns(_recording.CurrentSessionID);
        Assert.Equal([DialogTurnType.Character, DialogTurnType.User], turns.Select(static turn => turn.TurnType));
        Assert.Equal(2, turns[0].Duration, 0.01);
        // The turn stayed open for 30 seconds, yet its length must lie between 1 and 3. The length
        // of a typed turn therefore can't be the time it was open.
        Assert.InRange(turns[1].Duration, 1, 3);
        var first = (CharacterDialogTurnData)Load(turns[0])!;
        Assert.Equal(2, first.CharacterAudio!.Seconds, 0.01);
        Assert.Equal(Emotions.Happy, first.SpeechPartData!.Animations[0].Emotion);
        Assert.Equal("Good morning, Grace.", ((UserDialogTurnData)Load(turns[1])!).Transcript);
    }

    [Fact]
    public void ATurnWhoseSoundIsDamagedStillTellsWhatWasSaid()
    {
        var reply = _recording.StartCharacterTurn("Grace")!;
        reply.SetAudioClip(SoundApp.Tone("hello", 2));
        reply.SetSpeechPartData(new SpeechPart { Id = "hello", Character = "Grace", Transcript = "Hello." });
        _recording.StopTurn();
        var turn = _recording.LoadTurns(_recording.CurrentSessionID)[0];
        // The file keeps its name but no longer holds sound. Loading must then give a null clip
        // and still return the words, which survive the damage.
        File.WriteAllText(Directory.GetFiles(Root, "character_audio_*", SearchOption.AllDirectories).Single(), "no sound");
        var read = (CharacterDialogTurnData)Load(turn)!;
        Assert.Equal((null, "Hello."), (read.CharacterAudio, read.SpeechPartData!.Transcript));
    }

    [Fact]
    public void ItStandsInTheFilesWhenSomethingWasSaidThere()
    {
        _recording.StartUserTurn();
        _recording.StopTurn();
        string session = File.ReadAllText(Directory.GetFiles(Root, "dialogSessionData.json", SearchOption.AllDirectories).Single());
        // One turn in the session gives two stamps. The pattern demands a numeric offset such as
        // +01:00, so a time ending in Z or without a zone would not count.
        Assert.Equal(2, Regex.Count(session, """
            "recordedAt": "[-\dT:.]+[+-]\d\d:\d\d"
            """));
    }

    [Fact]
    public void FilesThatAreDamagedOrLeadElsewhereAreLeftOut()
    {
        foreach (string text in (string[])["one", "two"])
        {
            _recording.StartUserTurn()!.SetUserTranscript(text);
            _recording.StopTurn();
        }
        var turns = _recording.LoadTurns(_recording.CurrentSessionID);
        // This changes the id inside the file, not the file's name. The file is still found by the
        // turn's id, but its content now points up and out of the folder, and the load must give
        // null.
        Change($"user_turn_{turns[0].TurnId}.json", turns[0].TurnId, "/../../x");
        Assert.Null(Load(turns[0]));
        // Now the same file also lacks its startTime key, and the session file names a path in
        // place of the second turn's id. Each change costs one of the two turns, so the list comes
        // back empty.
        Change($"user_turn_{turns[0].TurnId}.json", "startTime", "start");
        Change("dialogSessionData.json", turns[1].TurnId, "/../../x");
        Assert.Empty(_recording.LoadTurns(_recording.CurrentSessionID));
        // A session id that climbs out of the folder gives an empty list, not an exception.
        Assert.Empty(_recording.LoadTurns("../.."));
    }

    [Fact]
    public void NothingIsLeftAfterwards()
    {
        // No turn has been recorded here, so opening the session must already have written
        // something. Without this check the later ones could pass on a folder that never existed.
        Assert.NotEmpty(Directory.GetFiles(Root, "*", SearchOption.AllDirectories));
        // Unix modes don't exist on Windows. Elsewhere the folder must be open to its owner alone,
        // which is mode 700.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(Root));
        DialogRecordingManager.DeleteAllRecordedData();
        Assert.False(Directory.Exists(Root));
        // Deleting the data also ends the session, so a new turn is refused until
        // InitializeSession is called again.
        Assert.Null(_recording.StartUserTurn());

        _recording.InitializeSession("another");
        _recording.Object.DestroyNow();
        Assert.False(Directory.Exists(Root));
        Directory.CreateDirectory(Root); // As a run leaves it that was killed.
        new SceneObject("Managers").Add<DialogRecordingManager>();
        Assert.False(Directory.Exists(Root));
    }

    /// <summary>
    /// Replaces each occurrence of the text in the one file that matches. Single throws if there is
    /// no match or more than one, so a wrong name fails the test and doesn't pass unnoticed.
    /// </summary>
    private void Change(string file, string text, string newText)
    {
        string path = Directory.GetFiles(Root, file, SearchOption.AllDirectories).Single();
        File.WriteAllText(path, File.ReadAllText(path).Replace(text, newText));
    }

    /// <summary>
    /// Keeps the app running until the task is done, so GetResult has nothing left to wait for and
    /// throws the load's own exception if it failed.
    /// </summary>
    private DialogTurnData? Load(DialogTurnData turn)
    {
        var load = _recording.LoadTurnFromDisk(_recording.CurrentSessionID, turn.TurnId, turn.TurnType);
        _app.RunUntil(() => load.IsCompleted);
        return load.GetAwaiter().GetResult();
    }
}

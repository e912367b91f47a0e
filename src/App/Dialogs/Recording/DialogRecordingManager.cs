using Mirevo.Analysis.Reports;
using Mirevo.Analysis.Takes;
using Mirevo.Engine;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using Newtonsoft.Json;

namespace Mirevo.Dialogs.Recording;

/// <summary>
/// Keeps a conversation on this computer, turn by turn, so that the learner can watch it afterwards. Nothing of it outlives
/// the unit.
/// </summary>
/// <remarks>
/// A learner's turn ends after their answer was measured (<see cref="ReportManager.StopCollectingSample"/>), because it takes
/// the sound from there.
/// </remarks>
public sealed class DialogRecordingManager : Singleton<DialogRecordingManager>
{
    private const string UserID = "User";

    private DialogSessionData? _session;
    private UserPerformanceTake? _takeBefore;

    /// <summary>The conversation that was recorded last; empty if there is none.</summary>
    public string CurrentSessionID => _session?.SessionId ?? "";

    public DialogTurn? CurrentTurn { get; private set; }

    private ApplicationFolders Folders => World.Services.Get<ApplicationFolders>();

    private RecordingFolder Folder => RecordingFolder.Of(Folders, CurrentSessionID);

    /// <summary>Deletes every recorded conversation, and ends the one that is being recorded.</summary>
    public static void DeleteAllRecordedData()
    {
        Instance?.Forget();
        Delete(World.Current.Services.Get<ApplicationFolders>());
    }

    /// <summary>Begins with a new conversation. Those before stay until all are deleted.</summary>
    public void InitializeSession(string dialogId)
    {
        CurrentTurn = null;
        _session = new DialogSessionData
        {
            SessionId = $"{Guid.NewGuid()}",
            DialogId = dialogId,
            UserId = UserID,
            RecordedAt = World.Clock.LocalNow,
        };
        Try("beginning", () =>
        {
            Folder.Create();
            Folder.Write(_session);
        });
    }

    /// <summary>The learner begins to speak.</summary>
    /// <returns>Null if nothing is recorded, or if somebody else still speaks.</returns>
    public UserDialogTurn? StartUserTurn()
    {
        if (_session is null || CurrentTurn is not null)
            return null;
        _takeBefore = ReportManager.Instance?.GetLatestTake();
        var turn = new UserDialogTurn(new UserDialogTurnData
        {
            TurnId = $"{Guid.NewGuid()}",
            StartTime = (float)World.Clock.Time,
            RecordedAt = World.Clock.LocalNow,
        });
        CurrentTurn = turn;
        return turn;
    }

    /// <inheritdoc cref="StartUserTurn"/>
    /// <summary>Somebody else begins to speak.</summary>
    public CharacterDialogTurn? StartCharacterTurn(string characterName, CharacterType characterType = CharacterType.Avatar)
    {
        if (_session is null || CurrentTurn is not null)
            return null;
        var turn = new CharacterDialogTurn(new CharacterDialogTurnData
        {
            TurnId = $"{Guid.NewGuid()}",
            StartTime = (float)World.Clock.Time,
            RecordedAt = World.Clock.LocalNow,
            CharacterName = characterName,
            CharacterType = characterType,
        });
        CurrentTurn = turn;
        return turn;
    }

    /// <summary>Whoever speaks has ended. The files are there when this returns.</summary>
    public void StopTurn()
    {
        if (CurrentTurn is not { } turn)
            return;
        CurrentTurn = null;
        if (turn is UserDialogTurn answer)
            Keep(answer.Answer);
        else if (turn is CharacterDialogTurn reply)
            Keep(reply.Reply);
        _session!.Turns.Add(DialogTurnMetadata.Of(turn.Data));
        Try("listing a turn", () => Folder.Write(_session));
    }

    /// <summary>What is being said does not count.</summary>
    public void CancelTurn() => CurrentTurn = null;

    /// <summary>The turns of a conversation without their sound, which takes time to read. Those that are damaged are left out.</summary>
    public IReadOnlyList<DialogTurnData> LoadTurns(string sessionId)
    {
        var turns = Try("reading", () => RecordingFolder.Of(Folders, sessionId).ReadSession())?.Turns ?? [];
        return [.. turns.Select(turn => ReadTurn(Folders, sessionId, turn.TurnId, turn.TurnType, withContent: false)).OfType<DialogTurnData>()];
    }

    /// <summary>Reads a turn with its sound.</summary>
    /// <returns>Null if it cannot be read.</returns>
    public Task<DialogTurnData?> LoadTurnFromDisk(string sessionId, string turnId, DialogTurnType turnType)
    {
        var folders = Folders;
        return Task.Run(() => ReadTurn(folders, sessionId, turnId, turnType, withContent: true));
    }

    protected override void OnCreate() => Delete(Folders);

    protected override void OnStart()
    {
        StepSequencer.Instance?.OnGraphCountChange += DeleteAfterUnit;
        UserProfileManager.Instance?.OnProfileReplaced += DeleteAllRecordedData;
    }

    protected override void OnQuit() => Delete(Folders);

    protected override void OnDestroy()
    {
        StepSequencer.Instance?.OnGraphCountChange -= DeleteAfterUnit;
        UserProfileManager.Instance?.OnProfileReplaced -= DeleteAllRecordedData;
        Delete(Folders);
    }

    private static DialogTurnData? ReadTurn(
        ApplicationFolders folders, string sessionId, string turnId, DialogTurnType turnType, bool withContent) =>
        Try("reading a turn", () => RecordingFolder.Of(folders, sessionId).ReadTurn(turnId, turnType, withContent));

    private static void Delete(ApplicationFolders folders)
    {
        if (Directory.Exists(RecordingFolder.RootOf(folders)))
            Try("deleting", () => PatientFile.DeleteFolder(RecordingFolder.RootOf(folders)));
    }

    private static void Try(string what, Action action) => Try<object>(what, () =>
    {
        action();
        return null;
    });

    /// <summary>A conversation that cannot be kept or read is no reason to stop.</summary>
    private static T? Try<T>(string what, Func<T?> action) where T : class
    {
        try
        {
            return action();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException or FormatException or InvalidDataException)
        {
            // Without the message, which may quote what the learner said.
            Log.Error("Dialogs", $"Recorded conversation, {what}: {error.GetType().Name}");
            return null;
        }
    }

    private void DeleteAfterUnit()
    {
        if (_session is not null && StepSequencer.Instance is not { InsideContent: true })
            DeleteAllRecordedData();
    }

    private void Forget() => (_session, CurrentTurn) = (null, null);

    private float SecondsSince(DialogTurnData turn) => (float)World.Clock.Time - turn.StartTime;

    private void Keep(UserDialogTurnData turn)
    {
        // An answer from before this turn is somebody else's.
        var take = ReportManager.Instance?.GetLatestTake() is { } latest && latest != _takeBefore ? latest : null;
        turn.UserAudio = take?.AudioRecording ?? turn.UserAudio;
        if (take?.TranscriptMetric.Transcript is { Length: > 0 } heard)
            turn.Transcript = heard.Trim();
        // Nobody wants to watch how long somebody typed.
        turn.Duration = turn.UserAudio?.Seconds
            ?? (turn.Transcript.Length > 0 ? Math.Min(SecondsSince(turn), TextUtils.EsimatedTimeToRead(turn.Transcript)) : SecondsSince(turn));
        Try("keeping an answer", () => Folder.Write(turn, take));
    }

    private void Keep(CharacterDialogTurnData turn)
    {
        turn.Duration = turn.CharacterAudio?.Seconds ?? SecondsSince(turn);
        Try("keeping a reply", () => Folder.Write(turn));
    }
}

namespace Mirevo.Voice.Recognition;

/// <content>Tells what was understood, and what of it was a command.</content>
public sealed partial class SpeechRecognitionManager
{
    /// <summary>Seconds of a phrase before anything of it is understood. The pause before a command is longer.</summary>
    private const double CommandLead = 0.3;

    /// <summary>Seconds in which a command has done its work.</summary>
    private const double CommandTime = 1;

    private const string WordsHeard = "words heard";

    private AzureSpeechRecognitionResult? _unfinished;
    private bool _wasCommand;
    private bool _tellsOfVoices;

    /// <summary>The phrase that is being said began in a pause.</summary>
    private bool _isForButtons;

    /// <summary>Seconds of real time: not later than the phrase that is being said, and not earlier than the end of the one before.</summary>
    private double _phraseStart;

    /// <summary>The last command: from when on it may have been said, and when it was understood.</summary>
    private (double Start, double End) _command = (0, double.NegativeInfinity);

    /// <summary>What was understood so far of a phrase that goes on.</summary>
    public event Action<string>? PhraseSaidEvent;

    public event Action<string>? PhraseProcessedEvent;

    /// <summary>The same for those who press buttons by voice. In a pause nobody else is told.</summary>
    public event Action<string>? CommandSaidEvent;

    /// <summary>The same as <see cref="PhraseSaidEvent"/>, with its time.</summary>
    public event Action<AzureSpeechRecognitionResult>? OnInterimResultReceived;

    /// <summary>A phrase that was understood and was no command, with its words and their times.</summary>
    public event Action<AzureSpeechRecognitionResult>? OnFinalResultReceived;

    /// <summary>How many wait for phrases.</summary>
    public int ListenersCount => PhraseProcessedEvent?.GetInvocationList().Length ?? 0;

    public bool IsPhraseClear { get; private set; }

    /// <summary>Somebody speaks, or their last words are still to come.</summary>
    public bool IsInPhrase => State == ListeningState.Listening && _unfinished is not null;

    /// <summary>The same at once, however loud the room is; null where no service tells it.</summary>
    public bool? HearsVoice => _tellsOfVoices && State == ListeningState.Listening ? IsInPhrase : null;

    /// <summary>Somebody has said something since the start of the application.</summary>
    public bool HasHeardWords => RunMemory.Current.Knows(WordsHeard);

    private static bool HearsOnlyCommands => AppSettings.HardPaused && AppSettings.HearsCommands;

    /// <summary>For who handles a phrase: it was meant for the application, and is no part of an answer.</summary>
    public void TakeAsCommand() => (_wasCommand, _command) = (true, (_phraseStart, World.Clock.RealTime));

    /// <summary>The command that stops a take is no part of it.</summary>
    private void LeaveOutCommand()
    {
        double now = World.Clock.RealTime;
        if (now - _command.End < CommandTime)
            TrimDurationOnStop = Math.Max(TrimDurationOnStop, (float)(now - _command.Start));
    }

    private void TellInterim(AzureSpeechRecognitionResult result)
    {
        if (_unfinished is null)
            (_phraseStart, _isForButtons) = (Math.Max(_phraseStart, World.Clock.RealTime - CommandLead), HearsOnlyCommands);
        _unfinished = result;
        _tellsOfVoices |= result.Text.Length == 0; // Some services tell that a phrase begins.
        if (_isForButtons || result.Text.Length == 0)
            return;
        PhraseSaidEvent?.Invoke(result.Text);
        OnInterimResultReceived?.Invoke(result);
    }

    private void TellFinal(AzureSpeechRecognitionResult result)
    {
        bool isForButtons = _unfinished is null ? HearsOnlyCommands : _isForButtons;
        (_unfinished, _wasCommand) = (null, false);
        IsPhraseClear = result.IsClear;
        if (result.Succeeded)
            RunMemory.Current.Note(WordsHeard);
        CommandSaidEvent?.Invoke(result.Text);
        if (!isForButtons)
            PhraseProcessedEvent?.Invoke(result.Text);
        if (result.Succeeded && !_wasCommand && !isForButtons)
            OnFinalResultReceived?.Invoke(result);
        _phraseStart = World.Clock.RealTime;
    }

    /// <summary>What it understood of a phrase that it will not finish counts as all of it.</summary>
    private void LoseService(string error)
    {
        if (_unfinished is { Text.Length: > 0 } heard)
            TellFinal(new AzureSpeechRecognitionResult(
                new SpeechPhrase { RecognitionStatus = SpeechPhrase.Success, DisplayText = heard.Text, Offset = heard.Offset, Duration = heard.Duration }));
        Fail($"Service error: {error}");
        _sinceTry = TimeBetweenTries - ShortestLoss;
    }
}

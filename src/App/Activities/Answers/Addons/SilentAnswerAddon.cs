using Mirevo.Voice.Recording;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>
/// Lets somebody ask again if there was hardly an answer. They do so once; whatever comes then is taken. A voice that was heard
/// for long enough is an answer, also if nobody understood it.
/// </summary>
public sealed class SilentAnswerAddon : AnswerAddon
{
    private const string Silent = "silent";
    private const string Short = "short";

    /// <summary>The second answer was no better. Without a step behind it, the unit goes on as after any other.</summary>
    private const string ShortAgain = "shortAgain";

    /// <summary>The same for whoever says nothing again; without a step behind it, they count as the others.</summary>
    private const string SilentAgain = "silentAgain";

    /// <summary>Seconds. Breaths within a sentence belong to it.</summary>
    private const float LongestPause = 0.5f;

    /// <summary>As loud as the microphone counts a voice.</summary>
    private const float Quiet = 0.1f;

    private double _start;
    private double _lastVoice = double.MinValue;
    private float _voice;
    private bool _isRecording;
    private bool _isSilent;
    private bool _isJudged;

    /// <summary>Seconds in which a voice has to be heard.</summary>
    public float Seconds { get; set; }

    /// <summary>Words that somebody has to type. Digits and dots are none.</summary>
    public int Words { get; set; } = 1;

    public override IEnumerable<string> Ports => [Silent, Short, SilentAgain, ShortAgain];

    /// <summary>Where the step leads because of this answer; null as after any other.</summary>
    public string? WayOut
    {
        get
        {
            if (!_isJudged)
                (_isJudged, field) = (true, FindWayOut());
            return field;
        }
    }

    private RecordingSequence? Recording => Object.FindInParents<RecordingSequence>();

    protected override void OnStart()
    {
        base.OnStart();
        RecordingSequence.RecordingStarted += Begin;
        RecordingSequence.RecordingStopped += End;
    }

    protected override void Update()
    {
        if (!_isRecording || MVMicrophone.Instance is not { } microphone)
            return;
        if (microphone.PeakMicLevel >= Quiet)
            _lastVoice = World.Clock.Time;
        if (World.Clock.Time - _lastVoice < LongestPause)
            _voice += World.Clock.Delta;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        RecordingSequence.RecordingStarted -= Begin;
        RecordingSequence.RecordingStopped -= End;
    }

    protected override void OnAnswer()
    {
        if (WayOut is not { } port || Recording is not { } recording)
            return;
        Stay.InUnit.Get<AskedAgain>().Add(recording.RecordingData.RecordingTakeData);
        recording.NodeOwner?.OnExit(port);
    }

    private void Begin() => (_start, _isRecording) = (World.Clock.Time, true);

    private void End() => (_isRecording, _isSilent) =
        (false, MVMicrophone.Instance is { } microphone && microphone.SilenceCounter + LongestPause >= World.Clock.Time - _start);

    private string? FindWayOut()
    {
        string typed = RecordingSequence.GetTheMostRecentEntryInTranscript();
        bool isSilent = IsTyped ? typed.Length == 0 : _isSilent;
        bool isShort = IsTyped ? CountWords(typed) < Words : _voice < Seconds;
        string? fault = isSilent ? Silent : isShort ? Short : null;
        if (fault is null || Recording is not { NodeOwner: { } step } recording)
            return null;
        bool wasAskedAgain = Stay.InUnit.Get<AskedAgain>().Contains(recording.RecordingData.RecordingTakeData);
        string[] ways = !wasAskedAgain ? [fault] : fault == Silent ? [SilentAgain, ShortAgain] : [ShortAgain];
        return Array.Find(ways, step.Leads);
    }

    /// <summary>The same word again and again is not more of an answer.</summary>
    private static int CountWords(string text)
    {
        string[] words = [.. text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Where(static word => word.Any(char.IsLetter))];
        return Math.Min(words.Length, 2 * words.Distinct(StringComparer.OrdinalIgnoreCase).Count());
    }

    /// <summary>Answers in whose place another was wanted. Whoever begins anew at a checkpoint has that chance again.</summary>
    private sealed class AskedAgain : HashSet<RecordingTakes>;
}

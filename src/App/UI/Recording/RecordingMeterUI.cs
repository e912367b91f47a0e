using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.UI.Recording;

/// <summary>The learner has been speaking for a while and nobody understands them.</summary>
/// <param name="Reason">In their language.</param>
public sealed record NotHeardEvent(string Reason) : EventBase;

/// <summary>Shows learners that they are heard, and how much time is left; or why they are not heard, and how to mend that.</summary>
public sealed class RecordingMeterUI : BoxComponent
{
    /// <summary>The peak of the microphone that fills the meter.</summary>
    private const float Sensitivity = 20;

    /// <summary>By how much the level falls in a second.</summary>
    private const float Smoothness = 2;

    /// <summary>Seconds before the end from which on they are counted down.</summary>
    private const float WarningTime = 30;

    /// <summary>Seconds between two bars.</summary>
    private const float BarTime = 0.08f;

    /// <summary>Seconds. A pause is part of speaking.</summary>
    private const float LongestPause = 4;

    private const float RetryPause = 1;

    /// <summary>Seconds. Listening takes a moment to begin.</summary>
    private const float TimeToListen = 2;
    private const string Unknown = "voiceErrorUnknown";

    /// <summary>Nobody listens yet, and nobody has to.</summary>
    private const string NotYet = "";

    private Text _time = null!;
    private Text _limit = null!;
    private VoiceTrace _trace = null!;
    private Icon _sign = null!;
    private Text _status = null!;
    private Button _retry = null!;
    private string? _problem = "";
    private bool _canRetry;
    private bool _isQuiet;
    private float _maxTime;
    private float _sinceBar;
    private float _unheard;
    private int _shownSecond = -1;

    /// <summary>Seconds since <see cref="StartTimer"/>.</summary>
    public float CurrentTime { get; private set; }

    public bool IsTiming { get; private set; }

    /// <summary>How much of the time is over, 0 to 1.</summary>
    public float Share => IsTiming && _maxTime > 0 ? Math.Min(1, CurrentTime / _maxTime) : 0;

    /// <summary>0 to 1. It rises at once and falls slowly.</summary>
    public float VolumeLevel { get; private set; }

    /// <summary>The learner is heard and understood.</summary>
    public bool SpeechRecognitionOk => _problem is null;

    /// <summary>False where learners may speak for as long as they like.</summary>
    public bool ShowsTime { get => _time.Object.Parent!.ActiveSelf; set => _time.Object.Parent!.ActiveSelf = value; }

    /// <summary>As minutes and seconds.</summary>
    public static string Write(float seconds) => $"{(int)seconds / 60}:{(int)seconds % 60:00}";

    /// <summary>The owner stops it; it goes on after the end.</summary>
    /// <param name="maxTime">Seconds.</param>
    public void StartTimer(float maxTime)
    {
        (_maxTime, CurrentTime, IsTiming, _unheard) = (maxTime, 0, true, 0);
        _trace.Clear();
        ShowTime();
    }

    public void StopTimer()
    {
        IsTiming = false;
        ShowTime();
    }

    protected override void Build()
    {
        Object.Add<Row>().Spacing = Space.Huge;
        var times = this.AddColumn().Sized(96);
        _time = times.AddText("", TypeStyle.Number);
        _limit = times.AddText("", TypeStyle.BodySmall, Palette.TextSoft).Sized(height: TypeStyle.BodySmall.Line);
        var voice = this.AddColumn(Space.Tiny);
        _trace = voice.AddChild<VoiceTrace>();
        var status = voice.AddRow(Space.Tiny).Sized(height: Metrics.MinimumTarget);
        _sign = status.AddIcon("check", Metrics.IconSmall);
        _status = status.AddText("", TypeStyle.BodySmall, Palette.TextSoft);
        _retry = status.AddButton(Localisation.GetText("voiceRetry"), Retry, ControlStyle.Quiet).Sized(height: Metrics.ButtonCompact);
    }

    protected override void OnEnable()
    {
        (VolumeLevel, CurrentTime) = (0, 0);
        ShowTime();
        ShowStatus();
    }

    protected override void Update()
    {
        if (FindProblem() != _problem || CanRetry() != _canRetry || IsQuiet() != _isQuiet)
            ShowStatus();
        MoveLevel();
        if (!IsTiming)
            return;
        CurrentTime += World.Clock.Delta;
        ShowTime();
        TellProblem();
    }

    /// <returns>The term for the first reason why the learner is not understood; null if they are.</returns>
    private string? FindProblem()
    {
        if (!AppSettings.VoiceRecognitionAllowed)
            return "voiceNotAllowed";
        if (Keys.VoiceAlternativeInput.Value)
            return "voiceAlternateInput";
        if (!AppSettings.Features.Internet)
            return "voiceErrorInternet";
        if (MVMicrophone.Instance is not { MicrophoneAccessError: false })
            return IsTiming ? "voiceMicrophoneGone" : "voiceErrorMicrophone";
        return SpeechRecognitionManager.Instance switch
        {
            { HasServiceFailed: false, State: SpeechRecognitionManager.ListeningState.Listening } => null,
            { HasServiceFailed: false, State: not SpeechRecognitionManager.ListeningState.Error } when !IsTiming => NotYet,
            { IsLanguageUnknown: true } => "voiceErrorLanguage",
            _ => Unknown,
        };
    }

    /// <summary>A microphone that is muted or far away seems to work.</summary>
    private bool IsQuiet() => IsTiming && Math.Min(CurrentTime, MVMicrophone.Instance?.SilenceCounter ?? 0) > LongestPause;

    private static bool CanRetry() => SpeechRecognitionManager.Instance?.HasServiceFailed == true;

    private void ShowStatus()
    {
        (_problem, _canRetry, _isQuiet) = (FindProblem(), CanRetry(), IsQuiet());
        (_sign.Name, _sign.Colour) = !SpeechRecognitionOk ? ("error", Palette.Negative)
            : _isQuiet ? ("error", Palette.Warning)
            : ("check", Palette.Positive);
        _sign.Object.ActiveSelf = _problem != NotYet;
        _status.Value = _problem == NotYet ? "" : Localisation.GetText(_problem ?? (_isQuiet ? "listeningQuiet" : "listening"));
        _retry.Object.ActiveSelf = _canRetry && _problem == Unknown;
    }

    /// <summary>Once, for those who do not see it.</summary>
    private void TellProblem()
    {
        float before = _unheard;
        _unheard = SpeechRecognitionOk ? 0 : before + World.Clock.Delta;
        if (before < TimeToListen && _unheard >= TimeToListen)
            EventsManager.Broadcast(new NotHeardEvent(_status.Value));
    }

    private void MoveLevel()
    {
        float target = SpeechRecognitionOk ? Math.Min(1, MVMicrophone.Instance!.PeakMicLevel / Sensitivity) : 0;
        VolumeLevel = Math.Max(target, VolumeLevel - Smoothness * World.Clock.Delta);
        _sinceBar += World.Clock.Delta;
        if (!SpeechRecognitionOk || _sinceBar < BarTime)
            return;
        _sinceBar = 0;
        _trace.Add(VolumeLevel);
    }

    /// <summary>Once a second.</summary>
    private void ShowTime()
    {
        int left = (int)MathF.Ceiling(_maxTime - CurrentTime);
        int second = IsTiming ? left : -1;
        if (second == _shownSecond && _time.Value.Length > 0)
            return;
        _shownSecond = second;
        _time.Value = Write(IsTiming ? CurrentTime : 0);
        _limit.Value = !IsTiming || left <= 0 ? ""
            : left <= WarningTime ? Localisation.GetText("voiceTimerText").Replace("{seconds}", $"{left}")
            : Localisation.GetText("voiceTimerOf").Replace("{time}", Write(_maxTime));
        _limit.Colour = left <= WarningTime ? Palette.Warning : Palette.TextSoft;
    }

    private void Retry()
    {
        SpeechRecognitionManager.Instance?.Retry();
        StartRoutine(RestCR());
    }

    /// <summary>Impatient learners would begin again and again.</summary>
    private IEnumerator RestCR()
    {
        _retry.IsInteractable = false;
        yield return Wait.RealSeconds(RetryPause);
        _retry.IsInteractable = true;
    }
}

using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Avatars;
using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Speaking;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Shortcuts;

namespace Mirevo.Dialogs;

/// <summary>Lets the people in the room speak what is written for them, with all that happens meanwhile.</summary>
public sealed partial class AnimationManager : Singleton<AnimationManager>, IInterruptible, IPausable
{
    /// <summary>A line whose id begins so is a silence; the seconds follow, as in "PAUSE2.5".</summary>
    public const string PauseClipID = "PAUSE";

    /// <summary>Seconds up to which going back leads to the line before.</summary>
    private const float GO_BACK_START_TIME = 1;

    /// <summary>Seconds by which captions and voice may differ.</summary>
    private const float MostDrift = 0.05f;

    /// <summary>Seconds that people wait at most while a notice is read aloud, or its voice does not come.</summary>
    private const float LongestNotice = 12;

    private Speaker _speaker = Speaker.Nobody;
    private Routine? _playing;

    /// <summary>The last line of a section whose caller went on already.</summary>
    private Routine? _lateLine;
    private bool _interrupted;

    /// <summary>How often somebody tried a line out while another, or the same, was playing.</summary>
    private int _rehearsals;
    private bool _isRehearsing;

    /// <summary>Raised with the id of each line that begins.</summary>
    public event Action<string>? OnSpeechPartChange;

    /// <summary>Also raised after an interruption, but not if whoever plays the section is gone.</summary>
    public event Action? OnSectionFinishPlaying;

    /// <summary>That of the line which began last.</summary>
    public string CurrentSpeechID { get; private set; } = "";

    /// <summary>Null after the end of a section.</summary>
    public SpeechPart? CurrentPart
    {
        get;
        private set
        {
            field = value;
            LastPart = value ?? LastPart;
        }
    }

    /// <summary>The line which began last.</summary>
    public SpeechPart? LastPart { get; private set; }

    public Avatar? SpeakingAvatar => _speaker.Avatar;

    /// <summary>Seconds from the start of the line that plays.</summary>
    public float CurrentPlayTime { get; private set; }

    /// <summary>The learner may go on to the next line and back. Whoever changes it restores it.</summary>
    public bool EnableProgressionControls { get; set; } = true;

    /// <summary>There are buttons on the screen for that. Whoever changes it restores it.</summary>
    public bool ShowProgressionControls { get; set; }

    /// <summary>The line that plays stands still, and nothing else does. Whoever sets it takes it back.</summary>
    public bool IsHeld
    {
        get;
        set
        {
            field = value;
            if (!value && !AppSettings.SoftPaused)
                _speaker.Source?.Resume();
        }
    }

    /// <summary>A section ends for its caller when its last line has begun. Whoever changes it restores it.</summary>
    public bool LeaveEarly { get; set; }

    /// <summary>Plays the lines one after the other, and ends with the last or when it is interrupted.</summary>
    /// <param name="onPartChange">Called before each line.</param>
    /// <param name="partStartTime">Seconds into the first line.</param>
    public IEnumerator PlaySection(
        ScriptSection section, Action<SpeechPart>? onPartChange = null, int partStartIndex = 0, float partStartTime = 0)
    {
        var parts = section.Parts;
        var sounds = parts.ConvertAll(GetAudioClipForPart); // All at once, so that each is here when its line begins.
        using var controls = EnableProgressionControls ? new ProgressRequests(ShowProgressionControls) : null;
        Routine? line = null;
        EndLateLine();
        _interrupted = false;
        try
        {
            for (int i = partStartIndex; i < parts.Count && !_interrupted; partStartTime = 0)
            {
                onPartChange?.Invoke(parts[i]);
                _playing?.Stop();
                _playing = line = StartRoutine(PlayCR(parts[i], sounds[i], partStartTime));
                if (LeaveEarly && i == parts.Count - 1)
                {
                    _lateLine = line;
                    StartRoutine(HideLateCaptionsCR(line));
                    line = null;
                    break;
                }
                while (!line.IsDone && controls?.Request is null)
                    yield return null;
                i = GoOn(i, controls?.TakeRequest());
            }
        }
        finally
        {
            if (line is not null)
                EndLine(line);
        }
        CurrentPart = null;
        OnSectionFinishPlaying?.Invoke();
    }

    /// <summary>Plays a single line.</summary>
    /// <param name="context">The section around it, if directions from before the line have to be made up for.</param>
    /// <param name="fromTime">Seconds into the line.</param>
    /// <param name="enableFastForward">The learner may end it.</param>
    /// <param name="captionsID">The script target that shows the captions.</param>
    public IEnumerator PlayPart(
        SpeechPart part,
        bool allowCameraMovement = true,
        ScriptSection? context = null,
        float fromTime = 0,
        bool enableFastForward = false,
        string captionsID = CaptionsTarget.DEFAULT_CAPTIONS_ID)
    {
        using var controls = enableFastForward ? new ProgressRequests() : null;
        EndLateLine();
        _interrupted = false;
        yield return PlayCR(part, GetAudioClipForPart(part), fromTime, allowCameraMovement, context, controls, captionsID);
    }

    /// <summary>
    /// Plays a line for somebody who tries other directions in it. Whatever was playing waits, and begins its own line anew when
    /// nothing is paused any longer.
    /// </summary>
    /// <param name="fromTime">Seconds into the line.</param>
    public IEnumerator RehearseCR(SpeechPart part, float fromTime)
    {
        _rehearsals++;
        (_isRehearsing, _interrupted) = (true, false);
        try
        {
            yield return PlayOnceCR(part, GetAudioClipForPart(part), fromTime);
        }
        finally
        {
            _isRehearsing = false;
            _speaker.Say(null);
            HideCaptions();
        }
    }

    /// <summary>The recording in the learner's language, and how long the line lasts.</summary>
    public PartAudio GetAudioClipForPart(SpeechPart part) => new(part);

    /// <inheritdoc/>
    public void Interrupt()
    {
        _interrupted = true;
        _speaker.Say(null);
        HideCaptions();
    }

    /// <summary>Ends the line that plays and lets its speaker rest. Captions stay.</summary>
    public void Stop()
    {
        _playing?.Stop();
        _speaker.Avatar?.SetToIdleAnimation();
    }

    /// <inheritdoc/>
    public void OnSoftPauseStateChange(bool state)
    {
        if (_speaker.Avatar is not null)
            return; // People hold their own breath.
        if (state)
            _speaker.Source?.Pause();
        else
            _speaker.Source?.Resume();
    }

    /// <inheritdoc/>
    public void OnHardPauseStateChange(bool state)
    {
    }

    private IEnumerator PlayCR(
        SpeechPart part,
        PartAudio audio,
        float fromTime,
        bool allowCameraMovement = true,
        ScriptSection? context = null,
        ProgressRequests? controls = null,
        string captionsID = CaptionsTarget.DEFAULT_CAPTIONS_ID)
    {
        for (int rehearsals = -1; rehearsals != _rehearsals; fromTime = 0)
        {
            if (rehearsals >= 0)
            {
                yield return Wait.While(() => _isRehearsing || AppSettings.SoftPaused);
                _interrupted = false;
            }
            rehearsals = _rehearsals;
            yield return PlayOnceCR(part, audio, fromTime, allowCameraMovement, context, controls, captionsID);
        }
    }

    /// <summary>Ends before its time when somebody begins to rehearse.</summary>
    private IEnumerator PlayOnceCR(
        SpeechPart part,
        PartAudio audio,
        float fromTime,
        bool allowCameraMovement = true,
        ScriptSection? context = null,
        ProgressRequests? controls = null,
        string captionsID = CaptionsTarget.DEFAULT_CAPTIONS_ID)
    {
        int rehearsals = _rehearsals;
        _captionsID = captionsID;
        (CurrentPart, CurrentSpeechID, CurrentPlayTime) = (part, part.Id, fromTime);
        OnSpeechPartChange?.Invoke(part.Id);
        _speaker = Speaker.Find(part.Character);
        yield return audio.Completion;
        double patience = World.Clock.UnscaledTime + LongestNotice;
        while (ScreenReaderManager.Instance is { IsReadingNotice: true } && World.Clock.UnscaledTime < patience)
            yield return null;
        if (_interrupted)
            yield break;
        _speaker.Say(audio, fromTime);
        if (audio.Clip is not null)
            ScreenReaderManager.Instance?.Hear(_speaker.Name, part.Transcript);
        var captions = new Cues<Caption>(part.Captions);
        captions.SkipToLatest(fromTime);
        var cues = new PartCues(part, _speaker, context, audio.Length)
        {
            MovesCamera = allowCameraMovement && !AppSettings.Features.VR,
        };
        cues.Begin(fromTime);
        for (; !_interrupted && rehearsals == _rehearsals && CurrentPlayTime < audio.Length - part.OverlapTime; Advance(audio))
        {
            if (controls?.TakeRequest() == ControlEvent.FastForward)
            {
                Interrupt();
                yield break;
            }
            cues.Do(CurrentPlayTime);
            ShowCaptions(captions);
            yield return null;
        }
    }

    private void Advance(PartAudio audio)
    {
        if (IsHeld)
            _speaker.Source?.Pause(); // Each time: the end of a soft pause lets everybody go on.
        if (IsHeld || AppSettings.SoftPaused)
            return;
        CurrentPlayTime += World.Clock.Delta;
        // Pauses and long frames part the clock from the voice.
        if (_speaker.FindTime(audio) is { } heard && Math.Abs(heard - CurrentPlayTime) > MostDrift)
            CurrentPlayTime = heard;
    }

    /// <returns>The line that follows.</returns>
    private int GoOn(int index, ControlEvent? request)
    {
        if (request is not null)
            _speaker.Say(null);
        return request != ControlEvent.Rewind ? index + 1
            : CurrentPlayTime > GO_BACK_START_TIME ? index
            : Math.Max(0, index - 1);
    }

    /// <summary>Two would be heard at once.</summary>
    private void EndLateLine()
    {
        if (_lateLine is { IsDone: false } line)
            EndLine(line);
        _lateLine = null;
    }

    private IEnumerator HideLateCaptionsCR(Routine line)
    {
        yield return line;
        if (_playing == line)
            HideCaptions();
    }

    private void EndLine(Routine line)
    {
        if (_playing != line)
            return; // Somebody else speaks by now.
        if (!line.IsDone)
            _speaker.Say(null);
        line.Stop();
        HideCaptions();
    }
}

using System.Collections;
using Mirevo.Avatars;
using Mirevo.Dialogs.Speaking;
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

    private Speaker _speaker = Speaker.Nobody;
    private Routine? _playing;

    /// <summary>The last line of a section whose caller went on already.</summary>
    private Routine? _lateLine;
    private bool _interrupted;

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
            if (value is not null)
                Stay.InUnit.Get<Said>().Last = value;
        }
    }

    /// <summary>The line of this unit which began last.</summary>
    public SpeechPart? LastPart => Stay.InUnit.Get<Said>().Last;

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
                _playing = line = StartRoutine(PlayCR(new Line(parts[i], sounds[i]), partStartTime));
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

    private sealed class Said
    {
        public SpeechPart? Last { get; set; }
    }
}

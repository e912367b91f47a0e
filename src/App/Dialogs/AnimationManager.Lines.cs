using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Speaking;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph.Shortcuts;

namespace Mirevo.Dialogs;

/// <content>A single line, with what people, camera and room do while it is spoken.</content>
public sealed partial class AnimationManager
{
    /// <summary>Seconds by which captions and voice may differ.</summary>
    private const float MostDrift = 0.05f;

    /// <summary>Seconds that people wait at most while a notice is read aloud, or its voice does not come.</summary>
    private const float LongestNotice = 12;

    /// <summary>How often somebody tried a line out while another, or the same, was playing.</summary>
    private int _rehearsals;
    private bool _isRehearsing;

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
        var line = new Line(part, GetAudioClipForPart(part))
        {
            AllowsCameraMovement = allowCameraMovement,
            Context = context,
            Controls = controls,
            CaptionsID = captionsID,
        };
        yield return PlayCR(line, fromTime);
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
            yield return PlayOnceCR(new Line(part, GetAudioClipForPart(part)), fromTime);
        }
        finally
        {
            _isRehearsing = false;
            _speaker.Say(null);
            HideCaptions();
        }
    }

    private IEnumerator PlayCR(Line line, float fromTime)
    {
        for (int rehearsals = -1; rehearsals != _rehearsals; fromTime = 0)
        {
            if (rehearsals >= 0)
            {
                yield return Wait.While(() => _isRehearsing || AppSettings.SoftPaused);
                _interrupted = false;
            }
            rehearsals = _rehearsals;
            yield return PlayOnceCR(line, fromTime);
        }
    }

    /// <summary>Ends before its time when somebody begins to rehearse.</summary>
    private IEnumerator PlayOnceCR(Line line, float fromTime)
    {
        var (part, audio) = line;
        int rehearsals = _rehearsals;
        _captionsID = line.CaptionsID;
        (CurrentPart, CurrentSpeechID, CurrentPlayTime) = (part, part.Id, fromTime);
        OnSpeechPartChange?.Invoke(part.Id);
        _speaker = Speaker.Find(part.Character);
        yield return audio.Completion;
        double patience = World.Clock.UnscaledTime + LongestNotice;
        while (ScreenReaderManager.Instance is { IsReadingNotice: true } && World.Clock.UnscaledTime < patience)
            yield return null;
        yield return Wait.While(() => AppSettings.SoftPaused && !_interrupted); // A reply may arrive in a pause.
        if (_interrupted)
            yield break;
        _speaker.Say(audio, fromTime);
        if (audio.Clip is not null)
            ScreenReaderManager.Instance?.Hear(_speaker.Name, part.Transcript);
        var captions = new CaptionCues(part.Captions);
        var cues = new PartCues(part, _speaker, line.Context, audio.Length)
        {
            MovesCamera = line.AllowsCameraMovement && !AppSettings.Features.VR,
        };
        cues.Begin(fromTime);
        for (; !_interrupted && rehearsals == _rehearsals && CurrentPlayTime < audio.Length - part.OverlapTime; Advance(audio))
        {
            if (line.Controls?.TakeRequest() == ControlEvent.FastForward)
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

    private sealed record Line(SpeechPart Part, PartAudio Audio)
    {
        public bool AllowsCameraMovement { get; init; } = true;

        /// <summary>The section around it, if directions from before the line have to be made up for.</summary>
        public ScriptSection? Context { get; init; }

        /// <summary>Through which the learner may end it.</summary>
        public ProgressRequests? Controls { get; init; }

        public string CaptionsID { get; init; } = CaptionsTarget.DEFAULT_CAPTIONS_ID;
    }
}

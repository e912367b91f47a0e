using System.Collections;
using System.Globalization;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Shortcuts;

namespace Mirevo.DevTools.Animations;

/// <content>Plays lines with their new directions. A running unit waits, and begins its line anew when it goes on.</content>
public sealed partial class ScriptAnimEditor
{
    /// <summary>Seconds that a running unit gets to go to another line.</summary>
    private const float StepTime = 0.1f;

    private Text? _playState;

    /// <summary>Of the running unit.</summary>
    private PauseHold? _hold;

    private float _playFromTime;
    private Routine? _playing;

    protected override void Update()
    {
        if (CurrentPart != _shownPart)
            StartRoutine(ShowPartCR()); // The unit has gone on, or the section that is tried out.
        else if (_playing is { IsDone: false } || _hold is { Enabled: false })
            ShowTime(Speech.CurrentPlayTime);
    }

    protected override void OnDestroy()
    {
        _playing?.Stop();
        if (InExperience)
            StepSequencer.Instance?.OnGraphCountChange -= EndWithUnit;
        base.OnDestroy();
    }

    private void MovePlayHead(float time)
    {
        StopPlaying();
        _playFromTime = time;
        ShowTime(time);
    }

    private void ShowTime(float time)
    {
        float length = _directions?.Length ?? 0;
        _timeline.PlaceHead(ShareOf(time));
        _timecode.Value = string.Create(CultureInfo.InvariantCulture, $"{Math.Min(time, length):0.0} / {length:0.0}");
    }

    private void PlayPart()
    {
        StopPlaying();
        if (CurrentPart is { } part)
            _playing = StartRoutine(PlayCR([part]));
    }

    /// <summary>From the line on display to the end of its section, or stops that.</summary>
    private void PlayParts()
    {
        if (StopPlaying() || CurrentPart is not { } part)
            return;
        if (EditedScript?.Sections.Find(section => section.GetIndexByID(part.Id) >= 0) is { } section)
            _playing = StartRoutine(PlayCR(section.Parts[section.GetIndexByID(part.Id)..]));
        else
            Log.Error("Animations", "Invalid section");
    }

    private IEnumerator PlayCR(List<SpeechPart> parts)
    {
        float start = _playFromTime;
        _hold?.Enabled = false; // Or nobody would move.
        try
        {
            foreach (var part in parts)
                yield return Speech.RehearseCR(part, start);
        }
        finally
        {
            Pause();
        }
        UpdateUI();
    }

    /// <returns>False if nothing played.</returns>
    private bool StopPlaying()
    {
        bool wasPlaying = _playing is { IsDone: false };
        _playing?.Stop();
        _playing = null;
        return wasPlaying;
    }

    private void EndWithUnit()
    {
        if (StepSequencer.Instance is not { InsideContent: true })
            Object.Destroy();
    }

    private void Pause()
    {
        _hold?.Enabled = true;
        _playState?.Value = "Go on";
    }

    private void PressPlayStateButton()
    {
        StopPlaying();
        if (_hold is { Enabled: true })
        {
            _hold.Enabled = false;
            _playState?.Value = "Pause";
        }
        else
        {
            Pause();
            OnClipChanged();
        }
    }

    private void PressNextButton() => StartRoutine(StepCR(ControlEvent.FastForward));

    private void PressPreviousButton() => StartRoutine(StepCR(ControlEvent.Rewind));

    /// <summary>The unit can only go to another line while it is not paused.</summary>
    private IEnumerator StepCR(ControlEvent control)
    {
        StopPlaying();
        _hold?.Enabled = false;
        yield return null;
        ShortcutController.RequestShortcut(control);
        yield return Wait.RealSeconds(StepTime);
        Pause();
        OnClipChanged();
    }
}

/*
 * Plays one round of the scene line by line and keeps track of which behaviour a flag would hit at
 * each moment. PlayRoundCR opens and closes the time in which flags count; PlaySceneCR walks the
 * lines and reacts to skip, rewind and fast-forward. Before each line FollowScene puts the line's
 * behaviour, or null, into _next, and TakeNext moves it to CurrentObservation, which RaiseFlag
 * reads.
 */
using System.Collections;
using Mirevo.Dialogs.Speaking;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph.Shortcuts;

namespace Mirevo.Activities.Observing;

/// <content>The scene plays, and with it goes what there is to notice now.</content>
public sealed partial class ObservationSequence
{
    private Observation? _next;
    private Routine? _line;
    private bool _observing;
    /// <summary>
    /// Set by the user's skip while a round plays, and cleared at its end so that the next round
    /// plays in full.
    /// </summary>
    private bool _skip;
    private double _startPlayTime;

    public event Action? OnObservationRoundStart;

    /// <summary>Another behaviour, or none, takes the place of this one.</summary>
    public event Action<Observation?>? OnObservationComplete;

    /// <summary>What a flag is about now.</summary>
    public Observation? CurrentObservation { get; private set; }

    private IEnumerator PlayRoundCR()
    {
        (_observing, _userAlive, CurrentObservation, _next) = (true, true, null, null);
        OnObservationRoundStart?.Invoke();
        _startPlayTime = World.Clock.Time;
        FlagsUI.IsReady = HasFlags;
        using (var controls = new ProgressRequests())
            yield return PlaySceneCR(_script.Sections[0].Parts, controls);
        FlagsUI.IsReady = false;
        foreach (var person in People)
            person.SetToWaitAnimation();
        // The last behaviour ends here without grace, so its completion is announced while the
        // round still counts as observing.
        _next = null;
        TakeNext();
        (_observing, _skip) = (false, false);
    }

    private IEnumerator PlaySceneCR(List<SpeechPart> parts, ProgressRequests controls)
    {
        var sounds = parts.ConvertAll(Speech.GetAudioClipForPart); // Kept, so that each is here when its line begins.
        ControlEvent? request = null;
        for (int i = 0; i < parts.Count; i = request == ControlEvent.Rewind ? Math.Max(0, i - 1) : i + 1)
        {
            // Where the learner answers after each line, a short one would be taken for the behaviour before it.
            FollowScene(parts[i].Id, hasGrace: request != ControlEvent.FastForward && !Keys.TimeBasedAlternative.Value);
            // Drops a request made before this line, which would otherwise interrupt it at once.
            controls.TakeRequest();
            yield return PlayPartCR(parts[i], () => _skip || controls.Request is not null);
            request = controls.TakeRequest();
            if (_skip)
                break;
            if (Keys.TimeBasedAlternative.Value)
                yield return TimeBasedAlternative.ShowTimeBasedAlternativePopupCR(ObservationData, _round, FlagsUI, Captions, _userAlive, Lives);
        }
        GC.KeepAlive(sounds);
    }

    private IEnumerator PlayPartCR(SpeechPart part, Func<bool> isInterrupted)
    {
        _line = StartRoutine(Speech.PlayPart(part, allowCameraMovement: !_script.IgnoreCameraDirections));
        yield return Wait.Until(() => _line.IsDone || isInterrupted());
        if (_line.IsDone)
            yield break;
        // The interrupted line gets one frame to end by itself before its routine is stopped.
        Speech.Interrupt();
        yield return null;
        _line.Stop();
    }

    private void FollowScene(string part, bool hasGrace)
    {
        _next = _round.Observations.Find(one => one.SpeechPartIDs.Contains(part));
        if (_next == CurrentObservation)
            return;
        // Grace is for a behaviour that ends; with none current, the new one counts from the first
        // moment of its line.
        if (hasGrace && CurrentObservation is not null)
            StartRoutine(TakeNextLaterCR());
        else
            TakeNext();
    }

    private IEnumerator TakeNextLaterCR()
    {
        // _next is read after the wait, so if a rewind has brought the same behaviour back
        // meanwhile, TakeNext finds nothing to change.
        yield return Wait.Seconds(Observation.GracePeriod);
        TakeNext();
    }

    private void TakeNext()
    {
        if (CurrentObservation == _next)
            return;
        var before = CurrentObservation;
        // Listeners still find the old behaviour in CurrentObservation; the argument is null when
        // an ordinary stretch ends.
        OnObservationComplete?.Invoke(before);
        CurrentObservation = _next;
    }
}

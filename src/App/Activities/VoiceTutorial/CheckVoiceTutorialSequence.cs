/*
 * Waits for the learner's first words, with two reminders on the way, and closes with a success or
 * a fail section. Speech and the dialog's button arrive as events, which set _voiceReceived or
 * _skipped and interrupt what is being played; TimelineCR checks these flags between its steps.
 * OnCreate reads the input setting that OnEnable needs to decide whether to listen, and OnDisable
 * ends the listening.
 */
using System.Collections;
using Mirevo.Dialogs;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Recording;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Activities.VoiceTutorial;

/// <summary>Reminds the learner twice to say something, and answers as soon as they do.</summary>
public sealed class CheckVoiceTutorialSequence(CheckVoiceTutorialTemplate settings, DialogUI recordingDialog) : Sequence
{
    private Script? _script;
    private SpeechRecognitionManager? _speech;
    private bool _types;
    private bool _voiceReceived;
    private bool _skipped;

    /// <summary>Whoever speaks without a pause is no longer shy, though no phrase has ended yet.</summary>
    private bool HasBeenSilent => MVMicrophone.Instance is not { } microphone || !microphone.IsRecording() || microphone.SilenceCounter >= settings.RemindAfterSecs;

    private bool IsOver => _voiceReceived || _skipped;

    /// <summary>Also while somebody speaks, who stops then.</summary>
    public void OnPhraseCompleted(string phrase)
    {
        if (phrase.Length == 0)
            return; // Something was heard, but no word.
        _voiceReceived = true;
        // Cuts a running reminder short, so that the timeline reaches the success section without
        // delay.
        AnimationManager.Instance?.Interrupt();
    }

    protected override void OnCreate()
    {
        Object.Add(new PauseHold { Kind = PauseHold.Kinds.Turn });
        // Remembered from the start, so that TimelineCR can tell whether the voice check has
        // switched to typing since then.
        _types = Keys.VoiceAlternativeInput.Value;
        _script = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, settings.Script);
    }

    protected override void OnEnable()
    {
        recordingDialog.OnSelection(_ => Skip());
        if (_types)
            return;
        // Stays null for those who type, which also keeps TimelineCR from starting to listen.
        _speech = SpeechRecognitionManager.Instance;
        _speech?.PhraseProcessedEvent += OnPhraseCompleted;
    }

    protected override void OnDisable()
    {
        recordingDialog.OnSelection(null);
        _speech?.PhraseProcessedEvent -= OnPhraseCompleted;
        _speech?.StopListening();
        _speech = null;
    }

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        yield return VoiceCheck.RunAsync(Token);
        if (!_types && Keys.VoiceAlternativeInput.Value)
            yield break; // Nobody can hear the learner, and they know it now.
        if (_speech is not null)
        {
            yield return _speech.InitAsync();
            yield return _speech.StartListeningAsync();
        }
        yield return recordingDialog.ShowCR();
        // Once the learner has spoken or skipped, the remaining rounds pass without waiting or
        // playing.
        foreach (string reminder in new[] { settings.Reminder1ScriptSection, settings.Reminder2ScriptSection })
        {
            yield return ListenCR();
            if (!IsOver)
                yield return PlayCR(reminder);
        }
        yield return ListenCR();
        // The button wins if both flags are set: no section is played then.
        if (_voiceReceived && !_skipped)
        {
            recordingDialog.Hide();
            yield return PlayCR(settings.SuccessScriptSection);
            yield break;
        }
        if (!_skipped)
        {
            yield return PlayCR(settings.FailScriptSection);
            // From here only the button ends the step.
            yield return Wait.Until(() => _skipped);
        }
        yield return recordingDialog.HideCR();
    }

    private IEnumerator ListenCR()
    {
        double end = World.Clock.Time + settings.RemindAfterSecs;
        // Both the time and the silence must be reached. With 10 seconds, a learner who speaks
        // until second 8 is reminded at about second 18. Without a recording microphone, the time
        // alone decides.
        yield return Wait.Until(() => IsOver || (World.Clock.Time >= end && HasBeenSilent));
    }

    private IEnumerator PlayCR(string section)
    {
        // A section that is not found is passed over.
        if (_script?.GetSectionUsingID(section) is { } lines)
            yield return AnimationManager.Instance!.PlaySection(lines);
    }

    private void Skip()
    {
        _skipped = true;
        AnimationManager.Instance?.Interrupt();
        // Skipping means typing from now on; whoever types already needs no change.
        if (!_types)
            Keys.VoiceAlternativeInput.Set(true, Layer.Unit);
    }
}

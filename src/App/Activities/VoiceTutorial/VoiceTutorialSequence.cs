/*
 * Runs the voice tutorial from the checks to the farewell. TimelineCR checks microphone, internet
 * and speech service, lets the learner try the phrase if the results allow it, and explains the
 * failures if they do not. The results dictionary is passed along and can still change during the
 * try. Button handlers run beside the timeline and talk to it through the three flags, for which
 * it waits.
 */
using System.Collections;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;
using Mirevo.Voice.Access;
using Mirevo.Voice.Diagnostics;
using Mirevo.Voice.Phrases;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Sounds;

namespace Mirevo.Activities.VoiceTutorial;

/// <summary>Checks microphone, connection and speech service. If all is well the learner says a phrase, or else reads why not.</summary>
public sealed class VoiceTutorialSequence : Sequence
{
    /// <summary>Seconds for the learner to see that it worked.</summary>
    private const float Farewell = 2;

    private VoicePhraseDetector? _detector;
    /// <summary>
    /// Set by handlers and never reset here, so one instance serves one run. This one also tells
    /// StopListening whether listening was asked for.
    /// </summary>
    private bool _speakPressed;
    private bool _voiceDetected;
    private bool _skipPressed;

    public required VoiceTutorialUI VoiceUI { get; init; }

    /// <summary>The term of what to say.</summary>
    public string Phrase { get; init; } = "";

    public bool FailForTesting { get; init; }

    private static SpeechRecognitionManager? Speech => SpeechRecognitionManager.Instance;

    /// <summary>The panel has a button for that.</summary>
    public override bool AllowUserSkip() => false;

    /// <summary>Whoever was heard since the start of the application knows that it works.</summary>
    public override bool ShouldSkip() => !AppSettings.VoiceRecognitionAllowed || Speech is { HasHeardWords: true, HasServiceFailed: false };

    protected override void OnCreate()
    {
        VoiceUI.SkipPressed.Add(() => _skipPressed = true);
        VoiceUI.SpeakButton.Clicked.Add(() => Run(Listen()));
    }

    protected override void OnDestroy()
    {
        // The flag is static and outlives this sequence. It is reset here too, in case the
        // sequence goes away before the timeline gets to its own reset.
        VoiceTokenManager.SuppressLoading = false;
        StopListening();
    }

    protected override IEnumerator TimelineCR()
    {
        VoiceTokenManager.SuppressLoading = true; // The panel itself shows that something loads.
        VoiceUI.ShowLoading();
        yield return VoiceUI.ShowCR();
        var results = new Dictionary<string, DiagnosticStatusResult>
        {
            ["Microphone"] = InAppDiagnosticTests.MicrophoneCheck(),
            ["Internet"] = InAppDiagnosticTests.InternetCheck(),
        };
        // Adds the third result. It has to finish before the results are judged below, and before
        // NoteFailure, which reads "STTService" by key.
        yield return CheckSpeech(results);
        VoiceTokenManager.SuppressLoading = false;
        foreach (var (check, result) in results)
            MVLogger.Log($"[VoiceTutorialSequence] {check} check result: {result.Status}", LogClassification.Voice);
        if (!FailForTesting && results.Values.All(static result => result.AllowsProgress))
            yield return TryVoiceCR(results);
        // Asked again rather than as an else, because the try can turn a pass into a failure. If
        // all three checks pass and the service then fails while listening, NoteFailure rewrites
        // "STTService" and the learner still gets the explanation.
        if (FailForTesting || !results.Values.All(static result => result.AllowsProgress))
            yield return ExplainCR(results);
        yield return VoiceUI.HideCR();
    }

    private async Task CheckSpeech(Dictionary<string, DiagnosticStatusResult> results)
    {
        try
        {
            results["STTService"] = await InAppDiagnosticTests.SpeechToTextCheck(Token);
        }
        catch (Exception error)
        {
            // An error becomes a failed result, so the timeline goes on to the diagnostics instead
            // of ending here.
            results["STTService"] = DiagnosticStatusResult.Fail("Speech to Text Error", error.Message);
        }
        // The service is started only if nothing has failed so far. NoteFailure then looks at
        // whether that start worked.
        if (results.Values.All(static result => result.AllowsProgress) && Speech is { } speech)
            await speech.InitAsync();
        NoteFailure(results);
    }

    /// <summary>What passed its check may still not start.</summary>
    private static void NoteFailure(Dictionary<string, DiagnosticStatusResult> results)
    {
        // A result that is already a failure keeps its own, more exact reason.
        if (Speech is { HasServiceFailed: true } && results["STTService"].AllowsProgress)
            results["STTService"] = DiagnosticStatusResult.Fail(Localisation.GetText("errors/systemInformation/speechToTextCheck/failed"));
    }

    private IEnumerator TryVoiceCR(Dictionary<string, DiagnosticStatusResult> results)
    {
        yield return VoiceUI.ShowInstructionsCR(Localisation.GetText(Phrase));
        // Without a speech manager, or when the learner types, there is nothing to wait for: the
        // phrase is only shown for the farewell time.
        if (Speech is not null && !Keys.VoiceAlternativeInput.Value)
        {
            yield return Wait.Until(() => _speakPressed || _skipPressed);
            yield return null; // The press itself is no answer.
            // Heard phrase and click both count as success. Skipping and a failed service end the
            // wait too, but are sorted out below and get neither sound nor farewell.
            yield return Wait.Until(() => _voiceDetected || _skipPressed || Speech.HasServiceFailed || HasClicked());
            NoteFailure(results);
            StopListening();
            if (_skipPressed || Speech.HasServiceFailed)
                yield break;
            AudioController.Instance?.PlayUI(UISounds.Positive);
        }
        yield return Wait.Seconds(Farewell);
    }

    private IEnumerator ExplainCR(Dictionary<string, DiagnosticStatusResult> results)
    {
        MVLogger.Log("[VoiceTutorialSequence] Checks failed, showing diagnostics panel", LogClassification.Voice);
        bool goesOn = false;
        VoiceUI.Diagnostics.Initialize(() => goesOn = true);
        foreach (var (check, result) in results)
            VoiceUI.Diagnostics.ShowStatus(check, result);
        yield return VoiceUI.ShowDiagnosticsCR();
        yield return Wait.Until(() => goesOn);
        // If the panel was shown only because of FailForTesting, all results allow progress and
        // voice input is left as it is.
        if (!results.Values.All(static result => result.AllowsProgress) && !Keys.VoiceAlternativeInput.Value)
            Keys.VoiceAlternativeInput.Set(true, Layer.Unit);
    }

    private static bool HasClicked() => MVInput.Current?.GetDown(ButtonType.MouseLeft, HandType.Dominant) == true;

    private async Task Listen()
    {
        // The first press counts; later ones would start listening again and add a second
        // detector.
        if (_speakPressed || Speech is not { } speech)
            return;
        _speakPressed = true;
        VoiceUI.ShowListening();
        await speech.StartListeningAsync();
        // Starting takes time, in which this sequence may have been destroyed or the service may
        // have failed. Then no detector is added.
        if (!this.Exists() || speech.HasServiceFailed)
            return;
        _detector = Object.Add(new VoicePhraseDetector { Phrases = [Localisation.GetText(Phrase)] });
        _detector.OnTrigger.Add(_ => _voiceDetected = true);
    }

    /// <summary>
    /// Runs at the end of the try and again on destruction, so it has to cope with a missing
    /// detector and with listening that never began.
    /// </summary>
    private void StopListening()
    {
        if (_detector.Exists())
            _detector!.Enabled = false;
        if (_speakPressed)
            Speech?.StopListening();
    }
}

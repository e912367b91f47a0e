/*
 * Shows a dialog that asks for a phrase and waits until it is heard, skipped or given up.
 * OnPhraseProcessed and the dialog's button set flags, which TimelineCR watches. If recognition is
 * not at work, or stops during the wait, a countdown takes over. The speech manager is held from
 * OnCreate until StopListening, which lets go of it. A skip leaves through its own port.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Activities.Waiting;

/// <summary>Asks the learner to say something, and waits for it. Where nobody can hear them, it goes on by itself.</summary>
public sealed class WaitForSaidPhraseSequence : Sequence
{
    internal const string SkipPort = "skip";

    private const float WaitTimeIfNoRecognition = 5;
    private const float Settling = 0.5f;

    private SpeechRecognitionManager? _speech;
    private IReadOnlyList<string> _phrasesToMatch = [];
    private bool _phraseDetected;
    private bool _isSkipped;

    public required DialogUI DialogUI { get; init; }

    public string ID { get; set; } = "";

    public bool MatchAnyWord { get; set; }

    private static bool IsTyping => Keys.VoiceAlternativeInput.Value;

    /// <summary>
    /// Asked anew on each pass of the wait, so a lost microphone or the change to typing ends it
    /// and leads to the countdown.
    /// </summary>
    private bool IsHeard => AppSettings.Features is { VoiceAvailable: true, Internet: true } && !IsTyping
        && _speech is { State: SpeechRecognitionManager.ListeningState.Listening }
        && MVMicrophone.Instance is { CanBeOpened: true };

    /// <summary>The words of a term, which also match inside others.</summary>
    public static IReadOnlyList<string> WordsOf(string phrase) =>
        [.. phrase.Split((char[]?)null).Select(Plain).Where(static word => word.Length > 0)];

    /// <summary>
    /// Any one word is enough, even inside another: "hi" matches "this is fine". An empty list
    /// matches nothing.
    /// </summary>
    public static bool Matches(string said, IReadOnlyList<string> words) =>
        words.Any(word => Plain(said).Contains(word, StringComparison.OrdinalIgnoreCase));

    public void OnPhraseProcessed(string recognizedSpeechText)
    {
        // Once set it stays set, so a later phrase that does not match cannot undo it or bring up
        // the retry text.
        _phraseDetected |= MatchAnyWord || Matches(recognizedSpeechText, _phrasesToMatch);
        if (!_phraseDetected)
            Ask(Localisation.GetText("NOT_RECOGNISED")); // Or they would wait for an answer.
    }

    protected override void OnCreate()
    {
        Object.Add(new PauseHold { Kind = PauseHold.Kinds.Turn });
        _speech = SpeechRecognitionManager.Instance;
    }

    protected override IEnumerator TimelineCR()
    {
        (AppSettings.SoftPauseAllowed, AppSettings.HardPauseAllowed) = (false, false);
        if (!IsTyping && _speech is not null)
        {
            _speech.PhraseProcessedEvent += OnPhraseProcessed;
            yield return _speech.StartListeningAsync();
        }
        // Prepared for Matches: "Hello, there!" becomes "hello" and "there".
        _phrasesToMatch = WordsOf(Localisation.GetRawText($"{ID}/phrase"));
        Ask(Localisation.GetRawText($"{ID}/text"));
        DialogUI.OnSelection(_ => Skip());
        yield return DialogUI.ShowCR();
        // Ends on a phrase, a skip, or when the learner cannot be heard. Just the last of these
        // goes on to the countdown.
        yield return Wait.While(() => !_phraseDetected && !_isSkipped && IsHeard);
        if (!_phraseDetected && !_isSkipped)
        {
            // Phrase and skip still count here and cut the five seconds short. When they run out,
            // the step goes on as if the phrase had been said.
            for (float left = WaitTimeIfNoRecognition; left > 0 && !_phraseDetected && !_isSkipped; left -= World.Clock.Delta)
                yield return null;
        }
        yield return DialogUI.HideCR();
        StopListening();
        yield return Wait.Seconds(Settling);
        // Comes last, so that the dialog is hidden and listening has stopped before the step is
        // left.
        if (_isSkipped)
            NodeOwner?.OnExit(SkipPort);
    }

    protected override void OnDestroy() => StopListening();

    private static string Plain(string text) => TextUtils.StripPunctuation(text).ToLowerInvariant();

    private void Ask(string text) => DialogUI.Populate(Localisation.GetRawText($"{ID}/header"), text, Localisation.GetRawText($"{ID}/button"));

    /// <summary>A phrase that was heard in the same moment counts.</summary>
    private void Skip() => _isSkipped = !_phraseDetected;

    private void StopListening()
    {
        if (_speech is null)
            return;
        _speech.PhraseProcessedEvent -= OnPhraseProcessed;
        _speech.StopListening();
        // Makes a second call do nothing: the timeline stops listening at its end, and OnDestroy
        // calls this again.
        _speech = null;
    }
}

using Mirevo.Engine.Timing;
using Mirevo.Voice.Access;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.UI.Typing;

/// <summary>Writes what the learner says into a text field. It ends with its object.</summary>
public sealed class Dictation : Component
{
    private SpeechRecognitionManager? _speech;

    /// <summary>What was written of a phrase that goes on; the next result replaces it.</summary>
    private string _lastInterimResult = "";

    /// <summary>The learner can be heard, and does not prefer to type.</summary>
    public static bool CanDictate => MVMicrophone.HearsLearner;

    public required TextField Field { get; init; }

    public bool IsDictating => _speech is not null;

    /// <summary>It began or ended.</summary>
    public Signal Toggled { get; } = new();

    public void ToggleDictation()
    {
        if (IsDictating)
            StopDictation();
        else
            StartDictation();
    }

    public void StartDictation()
    {
        if (IsDictating || !CanDictate || SpeechRecognitionManager.Instance is not { } speech)
            return;
        _speech = speech;
        speech.OnInterimResultReceived += TakeInterim;
        speech.OnFinalResultReceived += TakeFinal;
        speech.StartListeningAsync().Forget("Beginning to take dictation");
        Toggled.Raise();
    }

    /// <summary>What was heard of the last phrase stays.</summary>
    public void StopDictation()
    {
        if (_speech is not { } speech)
            return;
        _speech = null;
        speech.OnInterimResultReceived -= TakeInterim;
        speech.OnFinalResultReceived -= TakeFinal;
        speech.StopListening();
        if (_lastInterimResult.Length > 0)
            FinaliseDictationText(_lastInterimResult);
        Toggled.Raise();
    }

    public void UpdateDictationText(string text)
    {
        if (text.Length > 0)
            (Field.Value, _lastInterimResult) = (WithoutInterim() + text, text);
    }

    public void FinaliseDictationText(string text)
    {
        if (text.Length == 0)
            return;
        Field.Value = $"{WithoutInterim()}{text.Replace("&", "and", StringComparison.Ordinal)} ";
        _lastInterimResult = "";
    }

    protected override void OnCreate() => Object.Add(new PauseHold { Kind = PauseHold.Kinds.Turn });

    /// <summary>Nobody has to see that access to the speech service is fetched, or tried again after a failure.</summary>
    protected override void OnEnable()
    {
        VoiceTokenManager.SuppressLoading = true;
        if (SpeechRecognitionManager.Instance is { HasServiceFailed: true, IsLanguageUnknown: false } speech)
            speech.InitAsync().Forget("Reaching the speech service again");
    }

    protected override void Update()
    {
        if (IsDictating && !CanDictate)
            StopDictation(); // The button would say that somebody listens.
    }

    protected override void OnDisable()
    {
        StopDictation();
        VoiceTokenManager.SuppressLoading = false;
    }

    private void TakeInterim(AzureSpeechRecognitionResult result) => UpdateDictationText(result.Text);

    private void TakeFinal(AzureSpeechRecognitionResult result) => FinaliseDictationText(result.Text);

    private string WithoutInterim() => Field.Value.EndsWith(_lastInterimResult, StringComparison.Ordinal)
        ? Field.Value[..^_lastInterimResult.Length]
        : Field.Value;
}

/*
 * Rewrites its text on every Update with the current step, speech, module and the phrases heard
 * last. The phrases come from two events of SpeechRecognitionManager, subscribed in OnEnable and
 * released in OnDisable, and both Note overloads feed the same list. A subclass changes the text
 * by overriding SpeechID or Describe.
 */
using System.Text;
using Mirevo.Dialogs;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.Voice.Recognition;

namespace Mirevo.DevTools.Overlays;

/// <summary>Tells where the unit stands: it goes onto the pictures of reports.</summary>
public class DebugReportMode : BoxComponent
{
    private const int MostPhrases = 5;

    /// <summary>
    /// Newest at index 0 and never longer than MostPhrases after Note. Nothing clears it on
    /// disabling, so old phrases are still there when the text is enabled again.
    /// </summary>
    private readonly List<string> _phrases = [];
    private Text _text = null!;

    /// <summary>As it is written in the script.</summary>
    protected virtual string SpeechID => $"<b>Speech ID: </b>{AnimationManager.Instance?.CurrentSpeechID}";

    protected override void Build() => _text = Object.Add<Text>();

    protected override void OnStart() => _text.Style = TypeStyle.Small;

    protected override void OnEnable()
    {
        if (SpeechRecognitionManager.Instance is not { } speech)
            return;
        speech.PhraseSaidEvent += Note;
        speech.OnFinalResultReceived += Note;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (SpeechRecognitionManager.Instance is not { } speech)
            return;
        // Mirrors OnEnable: a subscription left behind would enter each phrase twice after the
        // next enabling.
        speech.PhraseSaidEvent -= Note;
        speech.OnFinalResultReceived -= Note;
    }

    protected override void Update()
    {
        var text = new StringBuilder();
        Describe(text);
        // TrimEnd takes off the line break that the last AppendLine leaves.
        _text.Value = text.ToString().TrimEnd();
    }

    protected virtual void Describe(StringBuilder text)
    {
        text.AppendLine($"<b>Current Node: </b>{StepSequencer.Instance?.CurrentStep?.Name}");
        text.AppendLine(SpeechID);
        text.AppendLine($"<b>Current Module: </b>{ScenarioManager.Instance?.CurrentScenario?.ID}");
        text.AppendLine("<b>Spoken Transcript: </b>");
        // Spoken words pass through AsLiteral because the text around them contains bold tags.
        foreach (string phrase in _phrases)
            text.AppendLine(TextUtils.AsLiteral(phrase));
    }

    private void Note(AzureSpeechRecognitionResult result) => Note(result.Text);

    /// <summary>The latest first.</summary>
    private void Note(string phrase)
    {
        _phrases.Insert(0, phrase);
        // With five phrases kept, a sixth goes in at index 0 and pushes the oldest to index 5,
        // where it is removed.
        if (_phrases.Count > MostPhrases)
            _phrases.RemoveAt(MostPhrases);
    }
}

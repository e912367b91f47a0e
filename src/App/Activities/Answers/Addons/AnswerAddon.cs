using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.Voice;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>Looks at what the learner says or types in the step that records it.</summary>
public abstract class AnswerAddon : StepAddon
{
    private RecordingSequence? _recording;
    private ISpeechRecognition? _speech;

    /// <summary>All that was said in the step so far, or what was typed last.</summary>
    protected string Transcript { get; private set; } = "";

    /// <summary>What of it was typed, or heard well enough to be judged.</summary>
    protected string ClearTranscript { get; private set; } = "";

    protected bool IsTyped => _recording?.IsTyped ?? Keys.VoiceAlternativeInput.Value;

    protected override void OnStart()
    {
        _recording = Object.FindInParents<RecordingSequence>();
        _recording?.OnRecordingFinished += Finish;
        _speech = World.Services.Find<ISpeechRecognition>();
        _speech?.PhraseProcessedEvent += Hear;
    }

    protected override void OnDestroy()
    {
        _recording?.OnRecordingFinished -= Finish;
        _speech?.PhraseProcessedEvent -= Hear;
        if (ScenarioManager.Instance is { CurrentSession: not null } units) // The learner may have left the unit.
            units.SaveCurrentSessionToLocalStorage();
    }

    /// <summary>The learner has said something more.</summary>
    /// <param name="isClear">It was heard well enough to be judged.</param>
    protected virtual void OnPhrase(string phrase, bool isClear)
    {
    }

    /// <summary>The answer is there, and nobody asks for another in its place.</summary>
    protected virtual void OnAnswer()
    {
    }

    private void Hear(string phrase)
    {
        if (IsTyped || phrase.Length == 0)
            return;
        bool isClear = _speech!.IsPhraseClear;
        Transcript += $"{phrase} ";
        if (isClear)
            ClearTranscript += $"{phrase} ";
        OnPhrase(phrase, isClear);
    }

    private void Finish()
    {
        if (IsTyped)
            Transcript = ClearTranscript = RecordingSequence.GetTheMostRecentEntryInTranscript();
        if (this is SilentAnswerAddon || _recording?.Object.FindInChildren<SilentAnswerAddon>() is not { WayOut: not null })
            OnAnswer();
    }
}

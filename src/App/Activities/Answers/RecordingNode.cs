using Mirevo.SceneStaging.Slides;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.UI.Recording;

namespace Mirevo.Activities.Answers;

/// <summary>The learner answers in their own words.</summary>
public sealed class RecordingNode : StepNode
{
    public RecordingData? RecordingData { get; set; }

    public List<StepTemplate> AddOnPrefabs { get; set; } = [];

    /// <summary>The take is called <see cref="TakeID"/>, and not like the recording.</summary>
    public bool OverrideTakeID { get; set; }

    public string TakeID { get; set; } = "";

    public NormalizeMode NormalizeMode { get; set; } = NormalizeMode.Single;

    public bool AllowSkip { get; set; }

    public bool SaveTranscriptToState { get; set; }

    public string TranscriptStateKey { get; set; } = "";

    /// <summary>For reports. May hold placeholders.</summary>
    public string Context { get; set; } = "";

    /// <summary>Nothing lies over the scene; <see cref="ImmediateStart"/> or a command begins.</summary>
    public bool DisableUI { get; set; }

    /// <summary>The answer is handed in and comes back with a report.</summary>
    public bool UseDynamicAnalytics { get; set; }

    public string ContextId { get; set; } = "";

    /// <summary>The learner presents the slides that they chose before, if they did.</summary>
    public bool UseSlides { get; set; }

    /// <summary>Answers of the steps before stay in the same report.</summary>
    public bool AppendToPreviousMetrics { get; set; }

    /// <summary>
    /// The learner says something else each time, and who types reads what they answer. Otherwise, they read the task, and begin with
    /// their text if they type again.
    /// </summary>
    public bool IsConversation { get; set; }

    public bool ImmediateStart { get; set; }

    public bool SkipCountdown { get; set; }

    /// <summary>Silence ends the answer.</summary>
    public bool AutoStop { get; set; }

    /// <summary>Seconds of silence, of which there may be as many before the first word.</summary>
    public float MaxSilence { get; set; }

    public bool CustomRecordingTitle { get; set; }

    /// <summary>The end of the instruction's term.</summary>
    public string CustomRecordingTitleKey { get; set; } = "";

    public bool CustomTypeInPanelTitle { get; set; }

    /// <summary>The end of the term above the field of those who type.</summary>
    public string CustomTypeInPanelTitleKey { get; set; } = "";

    public override IEnumerable<string> OptionalOutputs => [.. base.OptionalOutputs, .. AddOnPrefabs.SelectMany(static addOn => addOn.Ports)];

    public override IEnumerable<string> Terms
    {
        get
        {
            if (RecordingData is null)
                yield break;
            yield return $"{RecordingData.ID}/{(CustomRecordingTitle ? CustomRecordingTitleKey : RecordingSequence.DefaultTitleKey)}";
            if (CustomTypeInPanelTitle)
                yield return $"{RecordingData.ID}/{CustomTypeInPanelTitleKey}";
            if (RecordingData.ShowReminders)
                yield return $"{RecordingData.ID}/{RecordingSequence.RemindersKey}";
        }
    }

    public override IEnumerable<string> Problems
    {
        get
        {
            if (RecordingData is null)
                yield return "it has no recordingData";
            if (AutoStop && MaxSilence <= 0)
                yield return "with autoStop it needs a maxSilence, or the answer ends at once";
        }
    }

    public override void OnEnter()
    {
        base.OnEnter();
        Visit.Run(Record);
    }

    private async Task Record(StepVisit visit)
    {
        await VoiceCheck.RunAsync(visit.Token);
        visit.Token.ThrowIfCancellationRequested();
        if (InstantiateSequenceFromBank<RecordingSequence>("Recording") is not { } sequence)
            return;
        sequence.RecordingData = RecordingData!;
        sequence.TakeID = OverrideTakeID ? TakeID : RecordingData!.ID;
        (sequence.AllowSkip, sequence.DisableUI, sequence.NormalizeMode) = (AllowSkip, DisableUI, NormalizeMode);
        (sequence.SaveTranscriptToState, sequence.TranscriptStateKey) = (SaveTranscriptToState, TranscriptStateKey);
        (sequence.Context, sequence.ContextId) = (StateManagement.GetStateString(Context), ContextId);
        (sequence.UseDynamicAnalytics, sequence.AppendToPreviousMetrics) = (UseDynamicAnalytics, AppendToPreviousMetrics);
        (sequence.IsConversation, sequence.ImmediateStart, sequence.SkipCountdown) = (IsConversation, ImmediateStart, SkipCountdown);
        (sequence.AutoStop, sequence.MaxSilence) = (AutoStop, MaxSilence);
        sequence.Slides = UseSlides ? SlidesManager.GetUserSelectedDocument() : null;
        if (CustomRecordingTitle)
            sequence.RecordingTitleKey = CustomRecordingTitleKey;
        if (CustomTypeInPanelTitle)
            sequence.TypeInPanelTitleKey = CustomTypeInPanelTitleKey;
        foreach (var addOn in AddOnPrefabs)
            addOn.Instantiate(sequence.Object);
    }
}

/*
 * Turns a configured panel entry into a live panel component. Make looks the entry's type up in a
 * table of factories, lets the factory add the component below the parent, fills it with the
 * answer's data and hides it. The caller decides when to show the panel, and has to handle null
 * for a type without a factory.
 */
using Mirevo.Analysis.Local;

namespace Mirevo.Analysis.Panels;

/// <summary>The panel of each side of an answer that is judged on this device. A new panel is a line here.</summary>
public static class AnalysisPanels
{
    /// <summary>
    /// The values are references to Add, each closed over one panel class, so no panel is built
    /// until Make invokes its entry.
    /// </summary>
    private static readonly Dictionary<AnalysisPanelType, Func<Component, IAnalysisPanel>> _templates = new()
    {
        [AnalysisPanelType.BodyLanguage] = Add<BodyLanguagePanelUI>,
        [AnalysisPanelType.PhraseDetection] = Add<PhraseDetectionPanelUI>,
        [AnalysisPanelType.Articulation] = Add<ArticulationPanelUI>,
        [AnalysisPanelType.FillerWords] = Add<FillerWordsPanelUI>,
        [AnalysisPanelType.EyeContact] = Add<EyeContactPanelUI>,
        [AnalysisPanelType.NameUse] = Add<NameUsePanelUI>,
        [AnalysisPanelType.PowerPose] = Add<PowerPoseDetectionPanelUI>,
        [AnalysisPanelType.HeadMovement] = Add<HeadMovementPanelUI>,
        [AnalysisPanelType.HandMovement] = Add<HandMovementPanelUI>,
        [AnalysisPanelType.ResponseDuration] = Add<ResponseDurationPanelUI>,
        [AnalysisPanelType.PitchIntonation] = Add<PitchIntonationPanelUI>,
        [AnalysisPanelType.GroupEyeContact] = Add<GroupEyeContactPanelUI>,
        [AnalysisPanelType.MicrophoneVolumeAverage] = Add<MicrophoneVolumeAveragePanelUI>,
        [AnalysisPanelType.LLMFeedback] = Add<LLMFeedbackPanelUI>,
        [AnalysisPanelType.LLMModelAnswer] = Add<LLMModelAnswerPanelUI>,
        [AnalysisPanelType.LLMBreakdownCAR] = Add<LLMBreakdownCARPanelUI>,
        [AnalysisPanelType.LLMBreakdownSTAR] = Add<LLMBreakdownSTARPanelUI>,
        [AnalysisPanelType.LLMChatAnalysis] = Add<LLMChatAnalysisPanelUI>,
        [AnalysisPanelType.WordCount] = Add<WordCountPanelUI>,
        [AnalysisPanelType.MultipleBucketsAnalysis] = Add<MultipleBucketsAnalysisPanelUI>,
        [AnalysisPanelType.StateScore] = Add<StateScorePanelUI>,
        [AnalysisPanelType.Transcript] = Add<TranscriptPanelUI>,
        [AnalysisPanelType.StateWordCloud] = Add<StateWordCloudPanelUI>,
    };

    /// <summary>Makes the panel below an object, switched off and filled.</summary>
    /// <returns>Null, and a line in the log, if there is none for this side.</returns>
    public static IAnalysisPanel? Make(Component parent, AnalysisPanel entry, AnalysisData data, AnalysisUIConfig config)
    {
        if (!_templates.TryGetValue(entry.Type, out var template))
        {
            // Emotion has no entry in the table, so it ends up here like an unknown type and
            // differs only in its message.
            MVLogger.Error("Analysis", entry.Type == AnalysisPanelType.Emotion
                ? "Not implemented yet"
                : $"No UI available for this type of analysis: {entry.Type}");
            return null;
        }
        var panel = template(parent);
        panel.Init(data, entry, config);
        // Hidden only after Init has run; whoever receives the panel shows it by setting
        // ActiveSelf on the same object.
        panel.PanelObject.ActiveSelf = false;
        return panel;
    }

    /// <summary>
    /// The constraints make the compiler reject a table line whose class is not both a component
    /// and a panel.
    /// </summary>
    private static T Add<T>(Component parent) where T : Component, IAnalysisPanel, new() => parent.AddChild<T>();
}

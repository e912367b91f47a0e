using System.Collections;
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Takes;
using Mirevo.Engine;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Answers;

/// <summary>
/// Leads on by how much louder one answer was than another, pauses aside: through "exit" if it was much louder, or as loud as an
/// excellent answer.
/// </summary>
public sealed class CompareLoudnessTemplate : StepTemplate
{
    /// <summary>Much louder.</summary>
    public const string Louder = "exit";
    public const string BitLouder = "bitLouder";
    public const string NotLouder = "notLouder";

    public RecordingData RecordingData { get; set; } = new();

    /// <summary>The answer to compare with.</summary>
    public string FirstTakeID { get; set; } = "";

    public string SecondTakeID { get; set; } = "";

    /// <summary>Decibels.</summary>
    public float MuchLouder { get; set; } = 6;

    /// <summary>Decibels.</summary>
    public float HardlyLouder { get; set; } = 2;

    /// <summary>Its criterion for loudness says what is excellent, so that nobody reads two verdicts.</summary>
    public AnalysisUIConfig? AnalysisUIConfig { get; set; }

    public override IEnumerable<string> Ports => [BitLouder, NotLouder];

    public override void Build(SceneObject root) => root.Add(new CompareLoudnessSequence(this));
}

public sealed class CompareLoudnessSequence(CompareLoudnessTemplate settings) : Sequence
{
    /// <returns>The port. Without a take there is nothing to find fault with.</returns>
    public static string Compare(CompareLoudnessTemplate settings, VoiceMetadata? first, VoiceMetadata? second)
    {
        if (first is not { VolumeTimings.Count: > 0 } || second is not { VolumeTimings.Count: > 0 })
            return CompareLoudnessTemplate.Louder;
        float loudness = second.GetVolumeOfSpeech();
        float gain = loudness - first.GetVolumeOfSpeech();
        Log.Info("Answers", $"The second take is {gain:0.0} dB louder, with {loudness:0.0} dB");
        bool isExcellent = settings.AnalysisUIConfig?.GetScoreCriteriaByType(ScoreCriteriaType.MicrophoneVolumeAverage)?.IsReachedBy(loudness) == true;
        return isExcellent || gain >= settings.MuchLouder ? CompareLoudnessTemplate.Louder
            : gain >= settings.HardlyLouder ? CompareLoudnessTemplate.BitLouder
            : CompareLoudnessTemplate.NotLouder;
    }

    protected override IEnumerator TimelineCR()
    {
        var takes = settings.RecordingData.RecordingTakeData;
        yield return null;
        NodeOwner?.OnExit(Compare(
            settings, takes.GetRecording(settings.FirstTakeID)?.VoiceRecording, takes.GetRecording(settings.SecondTakeID)?.VoiceRecording));
    }
}

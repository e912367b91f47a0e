using Mirevo.Analysis.Takes;
using Mirevo.Analysis.Trackers;
using Mirevo.Engine;

namespace Mirevo.Analysis.Local;

/// <summary>What was measured of an answer on this device.</summary>
public sealed class AnalysisData
{
    private const int FewestWords = 6;

    /// <summary>What the answer is judged by; null if it is only kept.</summary>
    public AnalysisUIConfig? Identifiable { get; init; }

    /// <summary>How often measuring began or went on.</summary>
    public int AnalysisSessionCount { get; set; }

    public TranscriptMetric Said { get; } = new();

    /// <inheritdoc cref="TranscriptMetric.Transcript"/>
    public string Transcript { get => Said.Transcript; set => Said.Transcript = value; }

    /// <inheritdoc cref="TranscriptMetric.ClearTranscript"/>
    public string ClearTranscript { get => Said.ClearTranscript; set => Said.ClearTranscript = value; }

    /// <summary>False for what was only typed, whatever the learner does by now.</summary>
    public bool IsSpoken { get; set; }

    /// <summary>Seconds.</summary>
    public float ResponseTime { get; set; }

    /// <summary>Seconds.</summary>
    public float ClosedBodyLanguageDuration { get; set; }

    /// <summary>Seconds.</summary>
    public float EyeContactDuration { get; set; }

    /// <summary>How many people were looked at, added up over all times that measuring went on.</summary>
    public int EyeContactTargetCount { get; set; }

    /// <summary>Metres per second.</summary>
    public float NormalisedHandAverage { get; set; }

    /// <summary>Seconds.</summary>
    public float PowerPoseDuration { get; set; }

    /// <summary>1 for a still head.</summary>
    public float HeadMovementScore { get; set; }

    /// <summary>The sum of all grades.</summary>
    public int Score { get; set; }

    public bool HasTranscript => Transcript.Length > 0;

    /// <summary>Too few words to say anything about them.</summary>
    public bool IsShort => TextUtils.WordCount(Transcript) < FewestWords;

    /// <inheritdoc cref="TextUtils.IsUnderstood"/>
    public bool IsUnderstood => Said.IsUnderstood;

    /// <summary>Takes over how the learner has moved.</summary>
    internal void ReadBody(World world)
    {
        NormalisedHandAverage = PerformanceAnalysisHelper.AverageHandVelocity();
        PowerPoseDuration = world.Scenes.Find<PowerPoseDetection>()?.PowerPoseDuration ?? 0;
        HeadMovementScore = world.Scenes.Find<HeadMovementDetection>()?.GetHeadMovementAverage() ?? 0;
        ClosedBodyLanguageDuration = world.Scenes.Find<BodyLanguageCalculation>()?.ClosedBodyLanguageTimer ?? 0;
        // Gaze alone begins at 0 in each part.
        EyeContactDuration += PerformanceAnalysisHelper.GetEyeContactTime();
        EyeContactTargetCount += PerformanceAnalysisHelper.GetEyeContactedCount();
    }
}

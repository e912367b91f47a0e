using Mirevo.Engine;

namespace Mirevo.Analysis.Takes;

public enum MetricType
{
    Transcript,
    Gaze,
    FillerAnalysis,
    HandMovement,
    VoicePitch,
    VoiceVolume,
    BodyLanguage,
    ContextDuration,
}

/// <summary>One thing that was measured of an answer. The backend reads it by its type.</summary>
public abstract class Metric(MetricType type)
{
    public string Type { get; } = type.ToString();

    /// <summary>Adds what was measured in another answer. Averages are made elsewhere, from all answers at once.</summary>
    public virtual void Combine(Metric other) { }

    private protected static void WarnOfOtherType() => Log.Warning("Takes", "Incompatible metric type.");

    private protected static void AddTo(Dictionary<string, float> sums, Dictionary<string, float> more)
    {
        foreach (var (key, value) in more)
            sums[key] = sums.GetValueOrDefault(key) + value;
    }
}

public sealed class TranscriptMetric() : Metric(MetricType.Transcript)
{
    /// <summary>Each phrase is followed by a blank.</summary>
    public string Transcript { get; set; } = "";

    /// <summary>What of it may be quoted: all that was typed, or was heard well.</summary>
    public string ClearTranscript { get; set; } = "";

    /// <summary>From the first word to the last, pauses included.</summary>
    public float Seconds { get; set; }

    /// <inheritdoc cref="TextUtils.IsUnderstood"/>
    public bool IsUnderstood => TextUtils.IsUnderstood(Transcript, ClearTranscript);

    public override void Combine(Metric other)
    {
        if (other is TranscriptMetric more)
            (Transcript, ClearTranscript, Seconds) = ($"{Transcript}{more.Transcript} ", $"{ClearTranscript}{more.ClearTranscript} ", Seconds + more.Seconds);
        else
            WarnOfOtherType();
    }
}

public enum GazeCaptureType
{
    HeadTracking,
    EyeTracking,
}

public sealed class GazeMetric() : Metric(MetricType.Gaze)
{
    public GazeCaptureType CaptureType { get; set; }

    /// <summary>Seconds for each pair of eyes; null without a headset.</summary>
    public Dictionary<string, float>? Targets { get; set; } = [];

    public override void Combine(Metric other)
    {
        if (other is GazeMetric { Targets: { } more })
            AddTo(Targets ??= [], more);
        else if (other is not GazeMetric)
            WarnOfOtherType();
    }
}

public sealed class FillerAnalysisMetric() : Metric(MetricType.FillerAnalysis)
{
    /// <summary>How many different ones were said.</summary>
    public int Count { get; set; }

    public string[] Matches { get; set; } = [];

    public override void Combine(Metric other)
    {
        if (other is FillerAnalysisMetric more)
            (Count, Matches) = (Count + more.Count, [.. Matches, .. more.Matches]);
        else
            WarnOfOtherType();
    }
}

public sealed class HandMovementMetric() : Metric(MetricType.HandMovement)
{
    /// <summary>Metres per second.</summary>
    public float AverageVelocity { get; set; }
}

public sealed class VoicePitchMetric() : Metric(MetricType.VoicePitch)
{
    /// <summary>Hz, like the next one.</summary>
    public float Deviation { get; set; }

    public float AveragePitch { get; set; }

    /// <summary>Samples a second in which the voice was measured; 0 if it was not.</summary>
    public float SamplingFrequency { get; set; }
}

public sealed class VoiceVolumeMetric() : Metric(MetricType.VoiceVolume)
{
    /// <summary>0 is as loud as samples can be.</summary>
    public float AverageDecibels { get; set; }
}

public sealed class BodyLanguageMetric() : Metric(MetricType.BodyLanguage)
{
    /// <summary>Seconds with closed arms.</summary>
    public float BodyLanguageScore { get; set; }
}

/// <summary>Seconds for each context, or for "total".</summary>
public sealed class ContextDurationMetric() : Metric(MetricType.ContextDuration)
{
    public Dictionary<string, float> ActualDurations { get; set; } = [];

    public Dictionary<string, float> ExpectedDurations { get; set; } = [];

    /// <summary>What was expected first of a context stays.</summary>
    public override void Combine(Metric other)
    {
        if (other is not ContextDurationMetric more)
            return;
        AddTo(ActualDurations, more.ActualDurations);
        foreach (var (key, value) in more.ExpectedDurations)
            ExpectedDurations.TryAdd(key, value);
    }
}

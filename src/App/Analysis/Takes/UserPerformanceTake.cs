using Mirevo.Avatars.Motion;
using Mirevo.Backend.Client;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Newtonsoft.Json;

namespace Mirevo.Analysis.Takes;

/// <summary>One answer of the learner, and all that was measured of it.</summary>
public sealed class UserPerformanceTake
{
    /// <summary>Seconds that the answer took.</summary>
    public float SampleDuration { get; set; }

    /// <summary>What the answer was about; null if nobody asked.</summary>
    public string? ContextId { get; set; }

    /// <summary>Seconds; 0 if any length is right.</summary>
    public float ExpectedDuration { get; set; }

    /// <summary>Null for a typed answer.</summary>
    [JsonIgnore]
    public AudioClip? AudioRecording { get; set; }

    public VoiceMetadata VoiceMetadata { get; } = new();

    /// <summary>How the learner moved; null if they had no body.</summary>
    public CaptureSession? Motion { get; set; }

    public TranscriptMetric TranscriptMetric { get; } = new();

    public GazeMetric GazeMetric { get; } = new();

    public FillerAnalysisMetric FillerAnalysisMetric { get; } = new();

    public HandMovementMetric HandMovementMetric { get; } = new();

    public VoicePitchMetric VoicePitchMetric { get; } = new();

    public VoiceVolumeMetric VoiceVolumeMetric { get; } = new();

    public BodyLanguageMetric BodyLanguageMetric { get; } = new();

    /// <summary>Writes what was measured as JSON, and what was said as a WAV file if there is a recording.</summary>
    public void SaveToDevice(string dataPath, string audioPath)
    {
        File.WriteAllText(dataPath, RecordJson.Write(this, Formatting.Indented));
        if (AudioRecording is not null)
            File.WriteAllBytes(audioPath, WavWriter.Write(AudioRecording));
    }
}

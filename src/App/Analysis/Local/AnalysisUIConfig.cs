using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Analysis.Local;

/// <summary>What an answer is judged by on this device, and which panels show it. Its texts are terms below its id.</summary>
public sealed record AnalysisUIConfig : DataRecord
{
    public required string ID { get; init; }

    /// <summary>Keeps what is said, and how.</summary>
    public bool UseSpeechRecognition { get; init; }

    /// <summary>Measures how high and how loud the voice is.</summary>
    public bool UseProsody { get; init; }

    /// <summary>Measures head, hands, gaze and posture; only with a headset.</summary>
    public bool UserBodyTracking { get; init; }

    /// <summary>Measures how much of the time the learner speaks.</summary>
    public bool TrackParticipation { get; init; }

    /// <summary>Listens by itself; otherwise a step does.</summary>
    public bool AutoStartRecording { get; init; }

    public bool EnableAdditionalControllerUI { get; init; }

    public string ControllerName { get; init; } = "";
}

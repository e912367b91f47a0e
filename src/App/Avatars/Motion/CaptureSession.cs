using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Avatars.Motion;

/// <summary>How much of a body is recorded.</summary>
public enum RecordingMode
{
    /// <summary>Head and hands.</summary>
    Basic,

    /// <summary>Also the <see cref="ComplexDataPoints"/>.</summary>
    Complex,
}

[Flags]
public enum ComplexDataPoints
{
    None = 0,
    Pelvis = 1,
    LeftElbow = 2,
    RightElbow = 4,
    Elbows = LeftElbow | RightElbow,
    All = Pelvis | Elbows,
}

public sealed record ComplexRecordingConfig(ComplexDataPoints DataPoints = ComplexDataPoints.All);

/// <summary>How somebody moved while they spoke: the one format for that, in memory, in files and in reports.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record CaptureSession
{
    [JsonProperty(Order = 1)]
    public int FrameCount { get; set; }

    /// <summary>The most frames in a second.</summary>
    [JsonProperty(Order = 2)]
    public float Fps { get; set; }

    /// <summary>Seconds since the application's start.</summary>
    [JsonProperty(Order = 3)]
    public float StartTime { get; set; }

    [JsonProperty(Order = 4)]
    public List<CaptureFrame> Frames { get; set; } = [];

    [JsonProperty(Order = 5)]
    public bool HasArmData { get; set; }

    [JsonProperty(Order = 6)]
    public RecordingMode RecordingMode { get; set; }

    [JsonProperty(Order = 7)]
    public ComplexDataPoints CapturedDataPoints { get; set; }

    /// <summary>Seconds.</summary>
    [JsonIgnore]
    public float Duration => Fps > 0 ? FrameCount / Fps : 0;

    public void Add(CaptureFrame frame)
    {
        Frames.Add(frame);
        FrameCount = Frames.Count;
    }

    /// <summary>Drops what was recorded last, such as the reach for a button.</summary>
    public void TrimEnd(float seconds)
    {
        if (Frames.Count == 0)
            return;
        float end = Math.Max(0, Frames[^1].Time - seconds);
        int kept = Math.Max(0, Frames.FindLastIndex(frame => frame.Time <= end));
        Frames.RemoveRange(kept, Frames.Count - kept);
        FrameCount = kept;
    }

    /// <summary>The pose at a moment, between the frames around it.</summary>
    /// <param name="index">The first frame after that moment.</param>
    public CaptureFrame Interpolate(float time, int index)
    {
        var (before, after) = (Frames[Math.Max(index - 1, 0)], Frames[index]);
        float gap = after.Time - before.Time;
        float share = gap > 0 ? Math.Clamp((time - before.Time) / gap, 0, 1) : 0;
        return new CaptureFrame
        {
            Time = time,
            EyeLock = after.EyeLock,
            Head = Between(before.Head, after.Head)!,
            LeftHand = HasArmData ? Between(before.LeftHand, after.LeftHand) : null,
            RightHand = HasArmData ? Between(before.RightHand, after.RightHand) : null,
            Pelvis = Has(ComplexDataPoints.Pelvis) ? Between(before.Pelvis, after.Pelvis) : null,
            LeftElbow = Has(ComplexDataPoints.LeftElbow) ? Between(before.LeftElbow, after.LeftElbow) : null,
            RightElbow = Has(ComplexDataPoints.RightElbow) ? Between(before.RightElbow, after.RightElbow) : null,
        };

        PointerCaptureFrame? Between(PointerCaptureFrame? from, PointerCaptureFrame? to) =>
            from is null || to is null ? from ?? to : PointerCaptureFrame.Lerp(from, to, share);
    }

    public bool Has(ComplexDataPoints point) => RecordingMode == RecordingMode.Complex && CapturedDataPoints.HasFlag(point);
}

/// <summary>One moment. A pose that was not captured is null.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record CaptureFrame
{
    /// <summary>Seconds since the recording began.</summary>
    [JsonProperty(Order = 1)]
    public float Time { get; init; }

    /// <summary>The learner looked somebody in the eyes.</summary>
    [JsonProperty(Order = 2)]
    public bool EyeLock { get; init; }

    [JsonProperty(Order = 3)]
    public PointerCaptureFrame Head { get; init; } = new();

    [JsonProperty(Order = 4)]
    public PointerCaptureFrame? LeftHand { get; init; }

    [JsonProperty(Order = 5)]
    public PointerCaptureFrame? RightHand { get; init; }

    [JsonProperty(Order = 6)]
    public PointerCaptureFrame? Pelvis { get; init; }

    [JsonProperty(Order = 7)]
    public PointerCaptureFrame? LeftElbow { get; init; }

    [JsonProperty(Order = 8)]
    public PointerCaptureFrame? RightElbow { get; init; }
}

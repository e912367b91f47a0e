using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Mirevo.LocalServices.Roleplay;

namespace Mirevo.LocalServices.Submissions;

/// <summary>One answer of a submission, and the figures by which it is judged. What was not measured is null.</summary>
/// <param name="Title">The unit's name for it.</param>
/// <param name="Talk">How a free talk went; null for all other answers.</param>
/// <param name="IsStory">The question asked for one.</param>
internal sealed record Answer(SubmittedMetrics Metrics, string? Title, TalkFeedback? Talk = null, bool IsStory = false)
{
    private const string Platform = "PICO";

    [JsonIgnore]
    public string Text => Find("Transcript")?["transcript"]?.GetValue<string>().Trim() ?? "";

    /// <summary>What of it may be quoted: all that was typed, or was heard well.</summary>
    [JsonIgnore]
    public string ClearText => Find("Transcript")?["clearTranscript"]?.GetValue<string>().Trim() ?? Text;

    /// <summary>Enough of it was typed, or heard well, to judge the words.</summary>
    [JsonIgnore]
    public bool IsUnderstood => Find("Transcript")?["isUnderstood"]?.GetValue<bool>() ?? true;

    /// <summary>It was skipped, nothing was typed, or there was only silence: nobody can listen to that.</summary>
    [JsonIgnore]
    public bool IsLeftOut => Seconds == 0 || (Pitch is null && Text.Length == 0);

    [JsonIgnore]
    public float Seconds => Metrics.CaptureDuration;

    /// <summary>From the first word to the last; 0 if nothing that was said was understood. Older answers do not tell it.</summary>
    [JsonIgnore]
    public float SpeakingSeconds => Find("Transcript")?["seconds"]?.GetValue<float>() ?? Seconds;

    [JsonIgnore]
    public bool IsSpoken => Figure("VoicePitch", "samplingFrequency") > 0;

    /// <summary>Hz; null if there was no voice.</summary>
    [JsonIgnore]
    public float? Pitch => IsSpoken && Figure("VoicePitch", "averagePitch") is > 0 and var pitch ? pitch : null;

    /// <summary>How far the voice moves, as a share of its height.</summary>
    [JsonIgnore]
    public float? Melody => Figure("VoicePitch", "deviation") / Pitch;

    [JsonIgnore]
    public float? Decibels => Pitch is null ? null : Figure("VoiceVolume", "averageDecibels");

    /// <summary>Seconds that were planned for a spoken answer.</summary>
    [JsonIgnore]
    public float? Planned => IsSpoken && Sum("ContextDuration", "expectedDurations") is > 0 and var seconds ? seconds : null;

    /// <summary>Share of the time.</summary>
    [JsonIgnore]
    public float? EyeContact => HasHeadset && Seconds > 0 && Find("Gaze")?["targets"] is JsonObject { Count: > 0 } ? Math.Min(1, Sum("Gaze", "targets") / Seconds) : null;

    /// <summary>Metres per second.</summary>
    [JsonIgnore]
    public float? HandSpeed => HasHeadset && Find("HandMovement") is not null ? Figure("HandMovement", "averageVelocity") : null;

    /// <summary>Share of the time.</summary>
    [JsonIgnore]
    public float? ClosedArms => HasHeadset && Seconds > 0 && Find("BodyLanguage") is not null ? Math.Min(1, Figure("BodyLanguage", "bodyLanguageScore") / Seconds) : null;

    private bool HasHeadset => IsSpoken && Metrics.Platform == Platform;

    /// <summary>What a recogniser understood consists of words; who types may hit any keys.</summary>
    public bool HasSentences(FeedbackTexts texts) => IsSpoken || SmallWords.AreSentences(Text, texts.Language);

    private JsonObject? Find(string type) => Metrics.Metrics?.FirstOrDefault(metric => metric["type"]?.GetValue<string>() == type);

    private float Figure(string type, string name) => Find(type)?[name]?.GetValue<float>() ?? 0;

    private float Sum(string type, string name) =>
        (Find(type)?[name] as JsonObject)?.Sum(static item => item.Value?.GetValue<float>() ?? 0) ?? 0;
}

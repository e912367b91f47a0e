namespace Mirevo.Analysis.Reports;

/// <summary>Who said what.</summary>
public sealed record Transcript
{
    /// <summary>The learner's name as a speaker.</summary>
    public const string USER = "user";

    public List<Speaker> Speakers { get; init; } = [];

    public List<Part> Parts { get; init; } = [];

    public void AddTranscript(Speaker speaker, Part part)
    {
        AddSpeaker(speaker);
        Parts.Add(part);
    }

    /// <summary>Once, however often they speak.</summary>
    public void AddSpeaker(Speaker speaker)
    {
        if (!Speakers.Exists(known => known.SpeakerId == speaker.SpeakerId))
            Speakers.Add(speaker);
    }

    public string GetSpeakerName(string speakerId) => Speakers.Count == 0
        ? "not_found"
        : Speakers.Find(speaker => speaker.SpeakerId == speakerId)?.Name ?? $"not_found: {speakerId}";

    /// <summary>One that stays as it is while this one grows.</summary>
    public Transcript Copy() => new() { Speakers = [.. Speakers], Parts = [.. Parts] };

    public sealed record Speaker(string SpeakerId, string Name);

    /// <param name="StartTime">Local, like the next one.</param>
    /// <param name="Duration">Seconds.</param>
    public sealed record Part(DateTime StartTime, DateTime EndTime, float Duration, string SpeakerId, string Text)
    {
        /// <summary>What of an answer may be quoted, as the rest was heard badly; null for all of it.</summary>
        public string? ClearText { get; init; }
    }
}

using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Sessions.Scripts;

/// <summary>When each word of a recording is spoken, so that playback can change to another recording between two words.</summary>
public sealed record ScriptSectionWordTimings : DataRecord
{
    public List<ScriptSectionTimingsData> SectionsWordTimings { get; init; } = [];

    public ScriptSectionTimingsData? GetScriptSectionTimingsDataByID(string sectionID, string speechPartID) =>
        SectionsWordTimings.Find(timings => timings.SectionID == sectionID && timings.SpeechPartID == speechPartID);

    /// <summary>The next place to change between two recordings of the same words.</summary>
    /// <param name="playTime">Seconds in the recording that plays now.</param>
    /// <returns>Seconds in both recordings: -1 when no word follows, 0 when there is nothing to change.</returns>
    public (float Previous, float Next) GetMappedSpeechPartTimingTuple(
        string previousSectionID, string nextSectionID, string previousSpeechPartID, string nextSpeechPartID, float playTime)
    {
        var previous = GetScriptSectionTimingsDataByID(previousSectionID, previousSpeechPartID)?.ProcessedWords;
        var next = GetScriptSectionTimingsDataByID(nextSectionID, nextSpeechPartID)?.ProcessedWords;
        if (previous is null or [] || next is null || previous == next)
            return (0, 0);
        int following = previous.FindIndex(word => word.Timing >= playTime) + 1;
        return following > 0 && following < Math.Min(previous.Count, next.Count)
            ? (previous[following].Timing, next[following].Timing)
            : (-1, -1);
    }
}

public sealed record ScriptSectionTimingsData
{
    public AssetReference AudioClip { get; init; }

    public string SectionID { get; init; } = "";

    public string SpeechPartID { get; init; } = "";

    /// <summary>As they stand in the script, for whoever checks the recording.</summary>
    public List<OriginalWord> OriginalWords { get; init; } = [];

    /// <summary>As they are spoken.</summary>
    public List<TimedWord> ProcessedWords { get; init; } = [];
}

public sealed record OriginalWord(int IndexInTranscript, string Word);

/// <param name="Timing">Seconds from the start of the recording.</param>
public sealed record TimedWord(string Word, float Timing);

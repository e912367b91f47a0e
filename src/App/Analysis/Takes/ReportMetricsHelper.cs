using Mirevo.Engine;

namespace Mirevo.Analysis.Takes;

/// <summary>Measures the learner's answers, one at a time.</summary>
public sealed class ReportMetricsHelper(World world)
{
    private TakeCollection? _collection;

    /// <summary>The answer that is measured now, or was last.</summary>
    public UserPerformanceTake UserPerformanceTake => _collection?.Take ?? new UserPerformanceTake();

    public bool CollectionInProgress => _collection is { IsRunning: true };

    public string GetUserSpokenTranscript() => UserPerformanceTake.TranscriptMetric.Transcript;

    /// <summary>Ends what still runs, such as the answer of a step that was skipped.</summary>
    /// <param name="voiceAlternative">The learner types: only the time is measured.</param>
    public async Task StartTrackers(bool voiceAlternative, string? languageCodeOverride)
    {
        Abandon();
        var collection = _collection = new TakeCollection(world, isSpoken: !voiceAlternative);
        try
        {
            await collection.Start(languageCodeOverride);
        }
        catch
        {
            collection.Abandon();
            throw;
        }
    }

    /// <returns>Null if nothing was being measured.</returns>
    public async Task<UserPerformanceTake?> StopTrackers(string transcript) =>
        _collection is { IsRunning: true } collection ? await collection.Stop(transcript) : null;

    /// <summary>Ends what runs without a take.</summary>
    public void Abandon() => _collection?.Abandon();
}

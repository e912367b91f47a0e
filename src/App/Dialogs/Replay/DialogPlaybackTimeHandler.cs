namespace Mirevo.Dialogs.Replay;

/// <summary>Where on the line of time each turn lies.</summary>
/// <param name="durations">Seconds of each turn, in the order in which they play.</param>
public sealed class DialogPlaybackTimeHandler(IReadOnlyList<float> durations)
{
    public int Count => durations.Count;

    public float TotalDuration => durations.Sum();

    public float[] TurnStartTimes => [.. durations.Select((_, i) => FindStart(i))];

    public float FindStart(int turn) => durations.Take(turn).Sum();

    /// <summary>After all turns, that is the end of the last one.</summary>
    /// <param name="time">Seconds since the start of the first.</param>
    public (int Turn, float TimeInTurn) FindTurnAtTime(float time)
    {
        float start = 0;
        for (int i = 0; i < Count; i++)
        {
            if (time < start + durations[i])
                return (i, time - start);
            start += durations[i];
        }
        return (Math.Max(0, Count - 1), durations.LastOrDefault());
    }
}

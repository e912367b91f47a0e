namespace Mirevo.Core.Texts;

/// <content>How far two sentences are apart.</content>
public static partial class TextUtils
{
    /// <summary>
    /// How many words have to be left out, put in, replaced or exchanged with the next one to make one sentence of the other.
    /// <see cref="int.MaxValue"/> if they are more than the threshold.
    /// </summary>
    public static int DamerauLevenshteinDistance(IReadOnlyList<string> source, IReadOnlyList<string> target, int threshold)
    {
        if (Math.Abs(source.Count - target.Count) > threshold)
            return int.MaxValue;
        int[] beforeThat = new int[source.Count + 1];
        int[] before = new int[source.Count + 1];
        int[] now = [.. Enumerable.Range(0, source.Count + 1)];
        for (int j = 1; j <= target.Count; j++)
        {
            (beforeThat, before, now) = (before, now, beforeThat);
            now[0] = j;
            for (int i = 1; i <= source.Count; i++)
            {
                int replaced = before[i - 1] + (source[i - 1] == target[j - 1] ? 0 : 1);
                now[i] = Math.Min(replaced, Math.Min(now[i - 1], before[i]) + 1);
                if (i > 1 && j > 1 && source[i - 2] == target[j - 1] && source[i - 1] == target[j - 2])
                    now[i] = Math.Min(now[i], beforeThat[i - 2] + 1);
            }
        }
        return now[^1] <= threshold ? now[^1] : int.MaxValue;
    }
}

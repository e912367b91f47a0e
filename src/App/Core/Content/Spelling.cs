namespace Mirevo.Core.Content;

/// <summary>Helps whoever has misspelt a name.</summary>
public static class Spelling
{
    private const int Most = 6;

    /// <summary>The names that there are, the most similar one first; only a few if there are many.</summary>
    public static string Suggest(string name, IEnumerable<string> known)
    {
        string[] names = [.. known.Distinct().OrderBy(one => CountChanges(name.ToUpperInvariant(), one.ToUpperInvariant())).ThenBy(static one => one, StringComparer.Ordinal)];
        string list = string.Join(", ", names.Take(Most).Select(static one => $"\"{one}\""));
        return names.Length switch
        {
            0 => "there are none",
            > Most => $"there are {list} and others",
            1 => $"there is {list}",
            _ => $"there are {list}",
        };
    }

    /// <summary>Letters to add, to leave out or to replace until one word is the other.</summary>
    private static int CountChanges(string from, string to)
    {
        int[] row = [.. Enumerable.Range(0, to.Length + 1)];
        for (int i = 1; i <= from.Length; i++)
        {
            (int diagonal, row[0]) = (row[0], i);
            for (int j = 1; j <= to.Length; j++)
                (diagonal, row[j]) = (row[j], Math.Min(Math.Min(row[j], row[j - 1]) + 1, diagonal + (from[i - 1] == to[j - 1] ? 0 : 1)));
        }
        return row[^1];
    }
}

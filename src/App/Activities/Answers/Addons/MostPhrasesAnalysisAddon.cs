namespace Mirevo.Activities.Answers.Addons;

/// <summary>As its base, but one set can win by a single phrase, and the numbers of phrases can be kept in place of points.</summary>
public sealed class MostPhrasesAnalysisAddon : PhrasesAnalysisAddon
{
    /// <summary>The set that wins as soon as it has any phrase.</summary>
    public string DefaultID { get; set; } = "";

    /// <summary>Off, each set's id holds how many of its phrases were said.</summary>
    public bool BinaryOutput { get; set; } = true;

    protected override PhrasesSetInfo Judge(IReadOnlyList<PhrasesSetInfo> sets)
    {
        if (sets.FirstOrDefault(set => set.ID == DefaultID) is { } special && special.CountIn(ClearTranscript) > 0)
        {
            special.Add(1);
            return special;
        }
        if (BinaryOutput)
            return base.Judge(sets);
        foreach (var set in sets)
            set.Store(set.CountIn(ClearTranscript));
        return sets.MaxBy(set => set.CountIn(ClearTranscript))!;
    }
}

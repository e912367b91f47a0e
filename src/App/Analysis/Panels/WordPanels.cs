/*
 * Puts figures about the learner's words into metric panels: pace, filler words, names and word
 * count. The localised texts hold placeholders such as {WPM}, which the overrides replace with the
 * criterion's value. WordPanelUI adds the reason they share when a transcript exists but was not
 * understood.
 */
using Mirevo.Analysis.Local;

namespace Mirevo.Analysis.Panels;

/// <summary>Only a service understands what the learner says.</summary>
public abstract class WordPanelUI : MetricPanelUI
{
    protected override bool NeedsInternet => true;

    /// <summary>
    /// Without a transcript the reason of the base stands.
    /// </summary>
    protected override string ReasonWithoutResult => Data is { HasTranscript: true, IsUnderstood: false }
        ? Localisation.GetText("dialog/analysis/notAvailable/unclear")
        : base.ReasonWithoutResult;
}

/// <summary>How fast the learner spoke, with the filler words beside it.</summary>
public sealed class ArticulationPanelUI : WordPanelUI
{
    public override string Icon => "speed";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.WordSpeed;

    /// <summary>
    /// The pace is rounded, 131.6 to 132, while the filler value keeps its decimals, as in 2.5.
    /// Without a filler criterion its placeholder becomes empty.
    /// </summary>
    protected override string Score => GetTerm("statistics")
        .Replace("{wordSpeed}", Round(Criteria.ResultValue))
        .Replace("{fillerCount}", Fillers is { } fillers ? Write(fillers.ResultValue) : "");

    /// <summary>
    /// Replaces in the joined text of the base, so the placeholders may stand in the grade's part
    /// or the generic one.
    /// </summary>
    protected override string Description => base.Description
        .Replace("{TIME}", WriteTime(Data.ResponseTime))
        .Replace("{WPM}", Round(Criteria.ResultValue));

    private ScoreCriteria? Fillers => Config.GetScoreCriteriaByType(ScoreCriteriaType.FillerWordFrequency);
}

public sealed class FillerWordsPanelUI : WordPanelUI
{
    public override string Icon => "chat";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.FillerWordFrequency;

    /// <summary>Without a pace there were no words.</summary>
    protected override bool HasResult => Config.GetScoreCriteriaByType(ScoreCriteriaType.WordSpeed) is { Completed: true };

    /// <summary>
    /// Rounds to a whole number, and a half goes to the even neighbour: 2.5 becomes 2 and 3.5
    /// becomes 4.
    /// </summary>
    protected override string Score => GetTerm("statistics").Replace("{fillerCount}", Round(Criteria.ResultValue));

    protected override string Description => base.Description.Replace("{FWS}", Round(Criteria.ResultValue));
}

/// <summary>Whether the learner spoke to people by their names.</summary>
public sealed class NameUsePanelUI : WordPanelUI
{
    public override string Icon => "person";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.NameUseCount;

    /// <summary>
    /// Lists the names that were found, joined by commas, where other panels show a number; the
    /// button gets the count instead.
    /// </summary>
    protected override string Score => string.Join(", ", TextUtils
        .GetKeywordMatchesOrAlternatives(Data.ClearTranscript, Localisation.GetText($"{Config.ID}/{Criteria.Parameters}"))
        .Select(TextUtils.Capitalise));

    protected override string ShortScore => $"{Count} {GetTerm(Count == 1 ? "instance" : "instances")}";

    /// <summary>
    /// The cast cuts off any fraction.
    /// </summary>
    private int Count => (int)Criteria.ResultValue;
}

public sealed class WordCountPanelUI : WordPanelUI
{
    public override string Icon => "article";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.WordCount;

    protected override string Score => GetTerm("statistics").Replace("{wordCount}", Write(Criteria.ResultValue));

    /// <summary>
    /// Singular only for a value of exactly 1.
    /// </summary>
    protected override string ShortScore => $"{Write(Criteria.ResultValue)} {GetTerm(Criteria.ResultValue == 1 ? "word" : "words")}";
}

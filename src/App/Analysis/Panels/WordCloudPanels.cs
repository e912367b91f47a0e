/*
 * Turns phrases into the chips of a cloud and the number of hits into the words on the button.
 * Fill in the base class writes the texts, calls FillCloud, which adds chips through AddWord, and
 * then counts Hits. What a hit is depends on the subclass: a phrase in the transcript, a phrase in
 * a session state, or a bucket whose Grade equals its GradeParameter. The sequences behind this
 * are worked out anew at each use and not stored.
 */
using Mirevo.Analysis.Local;
using Mirevo.Sessions;

namespace Mirevo.Analysis.Panels;

/// <summary>Shows words or phrases as a cloud in place of a number.</summary>
public abstract class WordCloudPanelUI : AnalysisPanelUI
{
    private Text _subtitle = null!;
    private Flow _cloud = null!;
    private Text _description = null!;

    protected override bool NeedsInternet => true;

    /// <summary>How many stand out.</summary>
    protected abstract int Hits { get; }

    protected override string Fill()
    {
        string subtitle = GetTerm($"subtitleGrade{Criteria.CalculatedGrade}");
        // A subtitle for the grade goes first; the general one fills in where that is empty.
        _subtitle.Value = subtitle.Length > 0 ? subtitle : GetTerm("subtitle");
        _description.Value = $"{GetTerm($"grade{Criteria.CalculatedGrade}")}\n\n{GetTerm("generic")}";
        FillCloud();
        // Has to follow FillCloud, since it counts the chips: no subtitle stands above an empty
        // cloud.
        _subtitle.Object.ActiveSelf = _cloud.Object.Children.Count > 0;
        // Only 1 takes the singular; 0 takes the plural.
        return $"{Hits} {GetTerm(Hits == 1 ? "phrase" : "phrases")}";
    }

    protected abstract void FillCloud();

    protected void AddWord(string word, bool wasSaid)
    {
        var chip = _cloud.AddChild<CloudWord>();
        (chip.Word, chip.WasSaid) = (word, wasSaid);
    }

    /// <summary>The phrases of the criterion's list, each with whether it is in the text.</summary>
    protected IEnumerable<(string Phrase, bool WasSaid)> Look(string text, string parameters)
    {
        // The parameters are the last part of a text key, and the phrases come from that localised
        // text.
        string list = Localisation.GetText($"{Config.ID}/{parameters}");
        string[] found = TextUtils.GetKeywordMatchesOrAlternatives(text, list);
        // The list loses its alternatives before it is compared with the matches. Case does not
        // count, so "Thank you" in the list fits "thank you" among the matches.
        return TextUtils.RemoveAlternativesAndCleanup(list).Select(phrase => (phrase, found.Contains(phrase, StringComparer.OrdinalIgnoreCase)));
    }

    protected override void BuildContent()
    {
        _subtitle = this.AddText("", colour: Palette.TextSoft);
        _cloud = this.AddChild<Flow>();
        _cloud.Spacing = Space.Tiny;
        _description = this.AddText("");
        this.AddSpace();
    }
}

/// <summary>Which phrases of a list the learner said. Those come first.</summary>
public sealed class PhraseDetectionPanelUI : WordCloudPanelUI
{
    public override string Icon => "forum";

    protected override int Hits => Phrases.Count(static one => one.WasSaid);

    /// <summary>
    /// Asks FindCriteria and is empty without a criterion, so FillWithoutResult can use it as well.
    /// </summary>
    private IEnumerable<(string Phrase, bool WasSaid)> Phrases =>
        FindCriteria() is { } criteria ? Look(Data.ClearTranscript, criteria.Parameters) : [];

    /// <summary>
    /// The first listed ID picks the criterion among those of its type, so the list must not be
    /// empty.
    /// </summary>
    protected override ScoreCriteria? FindCriteria() =>
        Config.GetScoreCriteriaByTypeAndID(ScoreCriteriaType.PhraseCount, Panel.UsingScoreCriterias[0]);

    protected override void FillCloud()
    {
        // True sorts before false when descending, and the sort is stable: if the second and
        // fourth of four phrases were said, the order is 2, 4, 1, 3.
        foreach (var (phrase, wasSaid) in Phrases.OrderByDescending(static one => one.WasSaid))
            AddWord(phrase, wasSaid);
    }

    /// <summary>
    /// Shows the whole list as not said, so the learner still sees what was looked for.
    /// </summary>
    protected override void FillWithoutResult()
    {
        foreach (var (phrase, _) in Phrases)
            AddWord(phrase, wasSaid: false);
    }
}

/// <summary>Which phrases of a list stand in a text of the session's state. Only those show.</summary>
public sealed class StateWordCloudPanelUI : WordCloudPanelUI
{
    public override string Icon => "text_fields";

    protected override int Hits => Found.Count();

    /// <summary>
    /// Parameters serve twice, as the key of the state to search and as the key of the phrase list.
    /// A missing state is searched as empty text.
    /// </summary>
    private IEnumerable<string> Found =>
        Look(ScenarioManager.Instance?.CurrentSession?.GetState(Criteria.Parameters) ?? "", Criteria.Parameters)
            .Where(static one => one.WasSaid).Select(static one => one.Phrase);

    /// <summary>Its texts do not depend on the state.</summary>
    protected override string TermID => Panel.ID;

    protected override ScoreCriteria? FindCriteria() =>
        Config.GetScoreCriteriaByTypeAndID(ScoreCriteriaType.StateWordCloud, Panel.UsingScoreCriterias[0]);

    protected override void FillCloud()
    {
        foreach (string phrase in Found)
            AddWord(phrase, wasSaid: true);
    }
}

/// <summary>Which groups of phrases occurred, such as the beginning, the middle and the end of a story.</summary>
public sealed class MultipleBucketsAnalysisPanelUI : WordCloudPanelUI
{
    public override string Icon => "checklist";

    protected override int Hits => Buckets.Count(static bucket => bucket.Grade == bucket.GradeParameter);

    /// <summary>
    /// The result waits until each bucket has completed.
    /// </summary>
    protected override bool HasResult => Buckets.All(static bucket => bucket.Completed);

    /// <summary>
    /// The parameters of the counting criterion list the IDs of the buckets. OfType drops the IDs
    /// for which there is no criterion.
    /// </summary>
    private IEnumerable<ScoreCriteria> Buckets => FindCriteria() is { } counting
        ? PerformanceAnalysisHelper.GetCleanListOfParameters(counting.Parameters).Select(Config.GetScoreCriteriaByID).OfType<ScoreCriteria>()
        : [];

    protected override ScoreCriteria? FindCriteria()
    {
        var counting = Config.GetScoreCriteriaByTypeAndID(ScoreCriteriaType.MultiBucketsCount, Panel.UsingScoreCriterias[0]);
        if (counting is null)
            MVLogger.Error("Analysis", $"Analysis panel {Panel.GetId()} requires MultiBucketsCount to be the first element in UsingScoreCriterias");
        return counting;
    }

    protected override void FillCloud()
    {
        // Buckets that were missed get a chip too, marked as not said. The chip shows the title of
        // the bucket and not its phrases.
        foreach (var bucket in Buckets)
            AddWord(Localisation.GetText($"{Config.ID}/{bucket.Parameters}/title"), bucket.Grade == bucket.GradeParameter);
    }
}

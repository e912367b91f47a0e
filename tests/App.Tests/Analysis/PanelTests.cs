/*
 * Checks the texts that local analysis panels show, how a value becomes a grade, and how
 * expressions count the words of a language. The constructor sets up the app, a canvas and the
 * English terms, which panels and expressions look up under the ids "talk" and "side". The panel
 * tests go through Show, which builds criteria, data and panel with those same ids, so a changed
 * id has to change in the terms as well.
 */
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Panels;

namespace Mirevo.App.Tests.Analysis;

/// <summary>Panels of the local analysis, and the figures behind them.</summary>
public sealed class PanelTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly Canvas _screen;

    public PanelTests()
    {
        _screen = new SceneObject("Screen").Add<Canvas>();
        // The spaces belong to the terms: 75.4 seconds are shown as "1", " min ", "15" and " s"
        // joined as they are.
        var terms = new TermSource("test");
        terms.Add("en", new Dictionary<string, string>
        {
            ["talk/analysis/minutes"] = " min ",
            ["talk/analysis/seconds"] = " s",
            ["talk/analysis/side/word"] = "word",
            ["talk/analysis/side/words"] = "words",
            ["talk/reasons"] = "because since",
        });
        Localisation.LoadLocalisationFromScenario(terms);
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void EachPanelSaysItsResultInAFewWords()
    {
        // Halves go to the even number: 12.5 is expected as 12 here, and 37.5 as 38 below.
        // Rounding them up would show 13%.
        Assert.Equal("12%", Show<EyeContactPanelUI>(ScoreCriteriaType.EyeContactTime, 0.125f).Statistic);
        Assert.Equal("38%", Show<BodyLanguagePanelUI>(ScoreCriteriaType.OpenBodyLanguage, 0.375f).Statistic);
        Assert.Equal("1 min 15 s", Show<ResponseDurationPanelUI>(ScoreCriteriaType.ResponseDuration, 75.4f, seconds: 75.4f).Statistic);
        Assert.Equal("1 word", Show<WordCountPanelUI>(ScoreCriteriaType.WordCount, 1).Statistic);
        Assert.Equal("1.5 words", Show<WordCountPanelUI>(ScoreCriteriaType.WordCount, 1.5f).Statistic);
    }

    [Fact]
    public void APanelWithoutAResultSaysWhy()
    {
        var panel = Show<EyeContactPanelUI>(ScoreCriteriaType.EyeContactTime, value: null);
        Assert.Equal((false, ScoreCriteria.GradeType.Unknown, "Only with a headset"), (panel.Ready, panel.OverallScore, panel.Statistic));
        // There is a result of 3, but the seconds stay at 0, so a result alone does not bring a
        // figure.
        Assert.Equal("Too little to go by", Show<ResponseDurationPanelUI>(ScoreCriteriaType.ResponseDuration, 3).Statistic);
        Assert.Equal("Too few words were clear", Show<ArticulationPanelUI>(ScoreCriteriaType.WordSpeed, value: null, heard: "a nap or a map of it").Statistic);
        Assert.Equal("Only for spoken answers", Show<ResponseDurationPanelUI>(ScoreCriteriaType.ResponseDuration, value: null, isTyped: true).Statistic);
    }

    /// <summary>
    /// The grade equals the number of thresholds reached: 0.29 reaches none, 0.3 the first, and 5
    /// both.
    /// </summary>
    [Theory]
    [InlineData(0.29f, 0)]
    [InlineData(0.3f, 1)]
    [InlineData(5, 2)]
    public void AValueThatIsEqualToAThresholdHasReachedIt(float value, int grade) =>
        Assert.Equal(grade, new ScoreCriteria { ID = "side", GradeThresholds = [0.3f, 0.6f], ResultValue = value }.CalculatedGrade);

    [Theory]
    [InlineData("gte(reasons, 2)", 1)]
    [InlineData("gt(reasons, 2)", 0)]
    [InlineData("reasons * 10 + lt(reasons, 3)", 21)]
    public void ExpressionsCountTheWordsOfALanguage(string expression, float value)
    {
        // The bucket leads to the term "talk/reasons". "Because" occurs twice in the sentence and
        // "since" not at all, so reasons is 2, and the last expression gives 2 * 10 + 1 = 21.
        var config = new AnalysisUIConfig { ID = "talk", KeywordBuckets = ["reasons"] };
        Assert.Equal(value, PerformanceAnalysisHelper.CheckSemantic("I came because it rained, and stayed because of you", config, expression, out _));
    }

    private T Show<T>(ScoreCriteriaType type, float? value, float seconds = 0, string heard = "", bool isTyped = false) where T : AnalysisPanelUI, new()
    {
        // One threshold parts two grades, so the list of grades is one longer than that of
        // thresholds.
        var criteria = new ScoreCriteria
        {
            ID = "side",
            Type = type,
            GradeThresholds = [1],
            GradeTypesInOrder = [ScoreCriteria.GradeType.PayAttention, ScoreCriteria.GradeType.Optimal],
        };
        // A null value skips Complete, and the panel then meets criteria that have no result.
        if (value is { } result)
            criteria.Complete(result);
        var config = new AnalysisUIConfig { ID = "talk", ScoreCriterias = [criteria] };
        var panel = _screen.AddChild<T>();
        var data = new AnalysisData { Identifiable = config, IsSpoken = !isTyped, ResponseTime = seconds, Transcript = heard };
        panel.Init(data, new AnalysisPanel { ID = "side" }, config);
        return panel;
    }
}

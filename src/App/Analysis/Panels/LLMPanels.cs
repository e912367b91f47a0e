using System.Text.RegularExpressions;
using Mirevo.Analysis.Local;
using Mirevo.LanguageModel;
using Mirevo.Sessions;

namespace Mirevo.Analysis.Panels;

/// <summary>
/// Shows what a language model thinks of an answer. It follows its own request until that has come or failed, however many
/// others are under way.
/// </summary>
public abstract partial class LLMPanelUI : AnalysisPanelUI
{
    private const int MostLettersOnCard = 200;

    /// <summary>Whole sentences that are shorter leave a card nearly empty.</summary>
    private const int FewestLettersOnCard = 40;

    private Text _description = null!;
    private LLMFeedbackUI _rating = null!;

    public override string Icon => "psychology";

    public override bool UsesWebResponse => true;

    /// <summary>The answer has come, or will not come.</summary>
    public Signal Finished { get; } = new();

    protected override bool NeedsInternet => true;

    protected abstract ScoreCriteriaType Type { get; }

    /// <summary>What the learner reads.</summary>
    protected virtual string Description => TextUtils.AsLiteral(Written);

    protected virtual bool HasRating => true;

    /// <summary>What came back, whose quotes and marks stay on their lines in French.</summary>
    private string Written => TextUtils.KeepMarks(Criteria.ResultString, Localisation.Language);

    /// <summary>In a few words, for the button.</summary>
    protected virtual string Stat => "";

    protected abstract void Read(ScoreCriteria criteria);

    protected virtual ScoreCriteria? FindOwn() => Config.GetScoreCriteriaByType(Type);

    protected sealed override ScoreCriteria? FindCriteria()
    {
        var own = FindOwn();
        if (own is { CompletionStatus: ScoreCriteria.Status.Waiting })
            Read(own);
        return own;
    }

    protected override string Fill()
    {
        _description.Value = Description;
        _rating.Object.ActiveSelf = HasRating;
        _rating.FeedbackID = Panel.LLMFeedbackID;
        return Stat;
    }

    /// <summary>How it begins, in whole sentences where these are neither long nor short.</summary>
    protected override string Summarise()
    {
        string text = Written;
        if (text.Length > MostLettersOnCard)
        {
            string whole = WholeSentences().Match(text[..(MostLettersOnCard + 1)]).Value;
            if (whole.Length > FewestLettersOnCard)
                return TextUtils.AsLiteral(whole);
            int end = text.LastIndexOf(' ', MostLettersOnCard);
            text = $"{text[..(end > 0 ? end : MostLettersOnCard)].TrimEnd('.', ',', ';', ':', '\u00A0')}…";
        }
        return TextUtils.AsLiteral(text);
    }

    protected override void OnClose()
    {
        if (HasRating)
            _rating.SendFeedback();
    }

    protected override void BuildContent()
    {
        this.AddChild<WhoAnswers>();
        _description = this.AddText("");
        _rating = this.AddChild<LLMFeedbackUI>();
        this.AddSpace();
    }

    protected override void OnCreate() => EventsManager.Subscribe<LLMPostResponseReceiveEvent>(LookAgain);

    protected override void OnDestroy() => EventsManager.Unsubscribe<LLMPostResponseReceiveEvent>(LookAgain);

    private void LookAgain(LLMPostResponseReceiveEvent happening)
    {
        if (Ready || FindOwn() is not { CompletionStatus: ScoreCriteria.Status.Waiting } own)
            return;
        Judge();
        if (own.CompletionStatus != ScoreCriteria.Status.Waiting)
            Finished.Raise();
    }

    /// <summary>None ends within a quotation, which would stay open.</summary>
    [GeneratedRegex(@"\A(?:„[^“]*“|“[^”]*”|«[^»]*»|[^„“«])+\.(?= )")]
    private static partial Regex WholeSentences();
}

/// <summary>What was good about an answer, and what is missing.</summary>
public sealed class LLMFeedbackPanelUI : LLMPanelUI
{
    public override string Icon => "forum";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.LLMFeedback;

    protected override void Read(ScoreCriteria criteria) => PerformanceAnalysisHelper.GetLLMFeedbackResult(criteria, out _);
}

/// <summary>An answer that could have been given.</summary>
public sealed class LLMModelAnswerPanelUI : LLMPanelUI
{
    public override string Icon => "article";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.LLMModelAnswer;

    /// <summary>It is nobody's result.</summary>
    protected override ScoreCriteria.GradeType Grade => Criteria.GradeTypesInOrder[0];

    protected override void Read(ScoreCriteria criteria) => PerformanceAnalysisHelper.GetLLMModelAnswer(criteria, out _);
}

/// <summary>An answer taken apart. The texts of the grades can quote its parts.</summary>
public abstract class LLMBreakdownPanelUI : LLMPanelUI
{
    protected override string Description =>
        Mustache.Replace(GetTerm($"grade{Criteria.CalculatedGrade}"), ScenarioManager.Instance?.CurrentSession?.GetStates());
}

public sealed class LLMBreakdownCARPanelUI : LLMBreakdownPanelUI
{
    protected override ScoreCriteriaType Type => ScoreCriteriaType.LLMBreakdownCAR;

    protected override void Read(ScoreCriteria criteria) => PerformanceAnalysisHelper.GetLLMBreakdownCAR(criteria, out _);
}

public sealed class LLMBreakdownSTARPanelUI : LLMBreakdownPanelUI
{
    protected override ScoreCriteriaType Type => ScoreCriteriaType.LLMBreakdownSTAR;

    protected override void Read(ScoreCriteria criteria) => PerformanceAnalysisHelper.GetLLMBreakdownSTAR(criteria, out _);
}

/// <summary>One side of how the learner did in a chat.</summary>
public sealed class LLMChatAnalysisPanelUI : LLMPanelUI
{
    protected override ScoreCriteriaType Type => ScoreCriteriaType.LLMChatAnalysis;

    protected override bool HasRating => Panel.UseLLMFeedback;

    protected override string Stat => GetTerm("stat");

    protected override ScoreCriteria? FindOwn() => Config.GetScoreCriteriaByTypeAndID(Type, Panel.UsingScoreCriterias[0]);

    protected override void Read(ScoreCriteria criteria) => PerformanceAnalysisHelper.GetLLMChatAnalysis(criteria, out _);
}

using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Core.Commands;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.Sessions.Reporting;
using Mirevo.UI;
using Mirevo.Voice.Sounds;

namespace Mirevo.Activities.Surveys;

/// <summary>Asks one question after the other, and answers each rating with a few words.</summary>
public sealed partial class SurveyUI : DialogUI, ICommand
{
    private const float PauseAfterRating = 0.7f;
    private const float ResponseSeconds = 1.5f;
    private const float PauseAfterQuestion = 0.3f;
    private const int PerfectScore = 5;
    private const int LowestHighScore = 4;
    private const int ResponsesOfEachKind = 3;

    private bool _userConfirmed;
    private bool _userSelectedSkip;

    /// <summary>The one that was asked last.</summary>
    public Survey CurrentSurvey { get; private set; } = null!;

    /// <summary>What was confirmed in the last run.</summary>
    public SurveyResults Results { get; private set; } = new("", "");

    /// <summary>Shows what was rated in another survey of the group.</summary>
    public bool CompareWithLastRating { get; set; } = true;

    public bool ShowResponses { get; set; } = true;

    /// <summary>The best rating gets words of its own.</summary>
    public bool ShowPerfectScoreResponse { get; set; }

    /// <summary>With each rating that is confirmed.</summary>
    public Signal<int> OnRatingPressed { get; } = new();

    /// <summary>What is said to a rating: one of the survey's texts.</summary>
    /// <param name="perfectScore">The best rating has words of its own.</param>
    public static string GetResponse(int? previousRating, int newRating, bool perfectScore)
    {
        if (newRating == PerfectScore && perfectScore)
            return "perfectScore";
        string kind = previousRating switch
        {
            null => newRating >= LowestHighScore ? "highScore" : "lowScore",
            { } before when before < newRating => "higherScore",
            { } before when before > newRating => "lowerScore",
            _ => "sameScore",
        };
        return $"{kind}{Random.Shared.Next(ResponsesOfEachKind) + 1}";
    }

    /// <summary>Ends when the learner has rated everything, or skips the rest. What they confirmed is kept at once.</summary>
    /// <param name="questionID">Asks only this one; empty for all.</param>
    public IEnumerator Run(Survey survey, string questionID = "")
    {
        CurrentSurvey = survey;
        _userSelectedSkip = false;
        Prepare(survey);
        var history = new SurveyHistory(ScenarioManager.Instance!.CurrentSession!);
        var lastResults = CompareWithLastRating ? history.GetPreviousSurveyResults(survey) : SurveyResults.Of(survey);
        Results = SurveyResults.Of(survey);
        foreach (string question in questionID.Length > 0 ? [questionID] : survey.Questions)
        {
            int? previousRating = lastResults.GetScoreByID(question);
            PopulateQuestion(question, previousRating);
            if (!Visible)
                yield return ShowCR();
            else
                ScreenReaderManager.Instance?.Announce(Object); // Another question, on the same panel.
            _userConfirmed = false;
            _question.IsInteractable = true;
            yield return Wait.Until(() => _userConfirmed || _userSelectedSkip || !Visible);
            _question.IsInteractable = false;
            if (!_userConfirmed)
                break;
            int rating = _scale.Rating!.Value;
            Results.Results.Add(new SurveyResult(question, rating));
            history.UpdateSurveyResults(Results);
            Report(question, rating);
            yield return Wait.RealSeconds(PauseAfterRating);
            yield return RespondCR(previousRating, rating);
            MVLogger.Log($"User rated {rating} in survey {survey.ID}", LogClassification.Step);
            yield return Wait.RealSeconds(PauseAfterQuestion);
        }
        yield return HideCR();
    }

    /// <summary>Chooses a rating, which still has to be confirmed.</summary>
    public void RatingClicked(int rating)
    {
        if (!_question.IsInteractable)
            return;
        _scale.Rating = rating;
        _continue.IsInteractable = true;
    }

    public void UserSelectConfirmation()
    {
        if (!_question.IsInteractable || _scale.Rating is not { } rating)
            return;
        _userConfirmed = true;
        _continue.IsInteractable = false;
        OnRatingPressed.Raise(rating);
    }

    void ICommand.Invoke(Command command)
    {
        int way = command switch
        {
            Command.ScoreUp => 1,
            Command.ScoreDown => -1,
            _ => 0,
        };
        if (way != 0)
            RatingClicked(Math.Clamp((_scale.Rating ?? CurrentSurvey.MinScore - 1) + way, CurrentSurvey.MinScore, CurrentSurvey.MaxScore));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ((ICommand)this).RegisterCommandReceiver();
    }

    protected override void OnDisable()
    {
        ((ICommand)this).UnregisterCommandReceiver();
        base.OnDisable();
    }

    private void Report(string question, int rating)
    {
        string text = CurrentSurvey.GetText($"{question}/question");
        ReportingManager.Post(
            Verbs.Rated, CurrentSurvey.ID, new RatedEvent(question, rating, CurrentSurvey.MinScore, CurrentSurvey.MaxScore, text));
    }

    private IEnumerator RespondCR(int? previousRating, int rating)
    {
        if (ShowPerfectScoreResponse && previousRating is { } before && (rating == CurrentSurvey.MaxScore || before < rating))
            AudioController.Instance?.PlayUI(UISounds.AchievementMinor);
        string response = CurrentSurvey.GetText(GetResponse(previousRating, rating, ShowPerfectScoreResponse));
        if (!ShowResponses || response.Length == 0)
            yield break;
        ShowResponse(response);
        yield return Wait.RealSeconds(ResponseSeconds);
    }
}

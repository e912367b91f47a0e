/*
 * Runs one visit to the review: an introduction on the first visit, the survey, then the list of
 * skills until one is chosen. The new ratings are merged with those kept in the session, ranked,
 * and shown by ReviewUI. The chosen question becomes the exit port of the owning node, and
 * ReviewNode records it as practised, which makes the next visit a re-entry.
 */
using System.Collections;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.UI;
using Newtonsoft.Json;

namespace Mirevo.Activities.Surveys;

/// <summary>
/// Learners rate themselves, and see what they can train, the weakest first. When they come back from an exercise, they rate
/// only what it was about.
/// </summary>
public sealed class ReviewSequence : Sequence
{
    private const float PauseAfterChoice = 0.5f;

    public Survey? SelfAssessmentSurvey { get; set; }

    /// <summary>What was practised, the latest last.</summary>
    public IReadOnlyList<string> PreviousExercises { get; set; } = [];

    public required DialogUI PopupUI { get; init; }

    public required SurveyUI SurveyUI { get; init; }

    public required ReviewUI ReviewUI { get; init; }

    private bool ReEntered => PreviousExercises.Count > 0;

    /// <returns>1 to 3.</returns>
    public static int ScoreToGrade(float score) => score switch
    {
        <= 2 => 1,
        < 4 => 2,
        _ => 3,
    };

    protected override IEnumerator TimelineCR()
    {
        // ReviewNode assigns the survey and the earlier exercises only after it has created this
        // sequence, so they are read a frame later.
        yield return null;
        if (SelfAssessmentSurvey is not { } survey)
            yield break;
        if (!ReEntered)
        {
            PopupUI.Populate(survey.GetText("intro/header"), survey.GetText("intro/text"), Localisation.GetText("steps/continue"));
            yield return PopupUI.RunCR();
        }
        SurveyUI.ShowResponses = ReEntered;
        yield return SurveyUI.Run(survey, PreviousExercises.LastOrDefault() ?? "");
        var skills = Rank(survey, GetRatings(survey));
        AppSettings.SoftPauseAllowed = false;
        // The questions go on in ranked order, because the option numbers of the list count in
        // that order.
        yield return ChooseCR([.. skills.Select(static skill => skill.Question)]);
    }

    /// <summary>What other surveys of the group hold, and what was rated here where they hold nothing.</summary>
    private SurveyResults GetRatings(Survey survey)
    {
        var session = ScenarioManager.Instance!.CurrentSession!;
        string key = $"REVIEW_{survey.ID}"; // Rating a single question replaces the survey's own entry.
        var own = JsonConvert.DeserializeObject<SurveyResults>(session.GetState(key) ?? "") ?? SurveyResults.Of(survey);
        own.Overwrite(SurveyUI.Results);
        // Saved before the other surveys' ratings are laid over, so that those shape the returned
        // result but never enter this survey's own entry.
        session.SetState(key, JsonConvert.SerializeObject(own));
        ScenarioManager.Instance.SaveCurrentSessionToLocalStorage();
        own.Overwrite(new SurveyHistory(session).GetPreviousSurveyResults(survey));
        return own;
    }

    /// <summary>Fills the list, the lowest ratings first.</summary>
    private List<(string Question, int? Rating)> Rank(Survey survey, SurveyResults ratings)
    {
        // Questions without a rating sort last, and equal ratings keep the order of the survey.
        var skills = survey.Questions
            .Select(question => (Question: question, Rating: ratings.GetScoreByID(question)))
            .OrderBy(static skill => skill.Rating ?? int.MaxValue)
            .ToList();
        // The lowest rating still earns one star: on a scale from 0 to 4, a 0 shows 1 star of 5. A
        // missing rating stays null, shows no stars and is left out of the average.
        ReviewUI.Fill(
            survey.GetText("list/header"),
            survey.GetText("list/text"),
            Grade([.. skills.Select(static skill => skill.Rating).OfType<int>()]),
            survey.GetText("list/leave"),
            [.. skills.Select(skill => new ReviewUI.Skill(
                survey.GetText($"{skill.Question}/header"),
                skill.Rating - survey.MinScore + 1,
                survey.MaxScore - survey.MinScore + 1,
                PreviousExercises.Contains(skill.Question)))]);
        return skills;
    }

    private static string Grade(int[] ratings)
    {
        // Average would throw on an empty array, and ReviewUI hides the summary when the text is
        // empty.
        if (ratings.Length == 0)
            return "";
        // Ratings of 2, 3 and 3 average 2.67, shown as 2.7 with the culture's decimal sign; the
        // grade, here 2, is taken from the unrounded average.
        float average = (float)ratings.Average();
        string number = average.ToString("0.0", Localisation.Culture);
        return $"{Localisation.GetText("review/average").Replace("{number}", number)} {Localisation.GetText($"review/grade{ScoreToGrade(average)}")}";
    }

    private IEnumerator ChooseCR(string[] questions)
    {
        // If the wait ends without a selection, the list is shown again.
        while (!ReviewUI.SelectionMade)
        {
            yield return ReviewUI.ShowCR();
            yield return ReviewUI.RevealCR();
            yield return ReviewUI.WaitForUserSelectionCR();
        }
        int choice = ReviewUI.SelectedOption;
        // Presses stay locked through the pause and the hiding, so that no second one lands on a
        // list that is already answered.
        using (UIInput.LockPresses())
        {
            yield return Wait.RealSeconds(PauseAfterChoice);
            yield return ReviewUI.HideCR();
        }
        // Option 1 is questions[0]. Option 0 is the leave button, for which the timeline ends
        // without naming an exit here.
        if (choice > 0)
            NodeOwner?.OnExit(questions[choice - 1]);
    }
}

/*
 * Shows survey questions, a skill review and a feedback dialog one at a time in a shared dialog
 * stage. BuildPopups sets the session, the stage and the texts first, since the steps need them.
 * Ask, ShowSkills and AskForOpinion each destroy the object in _panel before they store their own
 * there. The steps that choose or confirm act on whichever SurveyUI is in the world, so one that
 * opens a survey has to come before them.
 */
using Mirevo.Activities.Evaluations;
using Mirevo.Activities.Feedbacks;
using Mirevo.Activities.Surveys;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneBrowser.Popups;
using Mirevo.Sessions;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Activities;

public sealed class SurveyScene : PopupScene
{
    /// <summary>
    /// The ID is also the first part of the text keys that BuildPopups adds, such as
    /// "before/people/question". A new ID or question needs its texts there. The other surveys are
    /// copies of this one with a few properties replaced.
    /// </summary>
    private static readonly Survey _before = new() { ID = "before", GroupID = "sure", Questions = ["people", "silence", "questions"] };
    private static readonly Survey _after = _before with { ID = "after", Skippable = true };

    private DialogStage _stage = null!;
    private SceneObject? _panel;

    public override string Name => "survey";

    public override string About => "Questions on a scale, what has changed since the last time, and what to train next.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Before", () => Ask(_before)),
        new("Choose two", () => Find<SurveyUI>().RatingClicked(2)),
        new("Confirm", () => Find<SurveyUI>().UserSelectConfirmation()),
        new("After", () => Ask(_after)),
        new("Long question", () => Ask(_before with { Questions = ["pride"] })),
        new("Choose four", () => Find<SurveyUI>().RatingClicked(4)),
        new("Skills", ShowSkills),
        new("Opinion", AskForOpinion),
        new("Somebody comes", static () => Guests.Seat("grace", World.Current.Scenes.FindObject("Seat2")!)),
    ];

    /// <summary>
    /// ScenarioID and the name of the term source are both "survey"; change them together.
    /// </summary>
    protected override void BuildPopups(SceneObject managers)
    {
        managers.Add<ScenarioManager>().CurrentSession = new Session { ScenarioID = "survey" };
        _stage = DialogStage.AddTo(new SceneObject("Step"), 0);
        var terms = new TermSource("survey");
        // The inner list is made once per survey ID, so "people" gets "before/people/header" with
        // "Before your talk" and "after/people/header" with "After your talk". The "pride"
        // question stands outside it because only a copy of _before asks it.
        terms.Add("en",
        [
            new("before/pride/question", "Somebody was proud of their work, and you saw a mistake. What did you do?"),
            .. new[] { "before", "after" }.SelectMany(static survey => new KeyValuePair<string, string>[]
            {
                new($"{survey}/people/header", survey == "after" ? "After your talk" : "Before your talk"),
                new($"{survey}/people/question", "How sure do you feel in front of these people?"),
                new($"{survey}/people/lowvaluetext", "Not sure at all"),
                new($"{survey}/people/highvaluetext", "Completely sure"),
                new($"{survey}/instructions", "Choose a number, or say it."),
                new($"{survey}/lowScore1", "Thank you. One person is enough to begin with."),
                new($"{survey}/lowScore2", "Thank you. One person is enough to begin with."),
                new($"{survey}/lowScore3", "Thank you. One person is enough to begin with."),
            }),
        ]);
        Localisation.LoadLocalisationFromScenario(terms);
    }

    private static T Find<T>() where T : Component => World.Current.Scenes.Find<T>()!;

    /// <summary>
    /// A new panel is made for each survey, so no answer chosen in the last one is carried over.
    /// The SurveyUI is searched for among inactive objects too, as it need not be active before
    /// Run.
    /// </summary>
    private void Ask(Survey survey)
    {
        _panel?.Destroy();
        _panel = new SurveyUITemplate().Instantiate(_stage.Object);
        var panel = _panel.FindInChildren<SurveyUI>(inactive: true)!;
        _panel.Box().StartRoutine(panel.Run(survey)); // Ends with the panel.
    }

    private void ShowSkills()
    {
        _panel?.Destroy();
        var dialog = _stage.AddDialog<ReviewUI>("Skills", 560);
        _panel = dialog.Object;
        // The average in the text is fixed, not computed: the rows hold 1, 2, 3 and 4, which makes
        // 10 / 4 = 2.5. Change both together.
        dialog.Fill(
            "What should get easier?", "The hardest is at the top. Take that, or what you need this week.", "On average 2.5: on the way", "Enough for today",
            [
                new("Hold the thread", 1, 5, IsPractised: false),
                new("Win somebody over", 2, 5, IsPractised: false),
                new("Say what’s wrong, so that it helps", 3, 5, IsPractised: true),
                new("Tell it so that it stays", 4, 5, IsPractised: false),
            ]);
        dialog.Show();
        dialog.StartRoutine(dialog.RevealCR());
    }

    private void AskForOpinion()
    {
        _panel?.Destroy();
        var dialog = _stage.AddDialog<FeedbackUI>("Opinion", 560);
        _panel = dialog.Object;
        string[] options = ["The silence before the first word", "One face to talk to", "Saying how long it takes", "Seeing myself from row three", "None of these"];
        // Each option's text is its ID as well, so two options with the same text could not be
        // told apart.
        dialog.Fill(new Feedback(), "One more thing", "What helped you most?", options.Select(static text => new EvaluationOption { ID = text, Text = text }));
        dialog.Show();
    }
}

/*
 * Lets one look through the panels of quizzes and questionnaires step by step, filled from the
 * customisation files. BuildPopups puts up a frame, and Show replaces the panel in it with a new
 * one for the data given. Other steps press a button of the panel on view, as a user would, or
 * change the language. Texts are looked up when a step runs, so panels shown after a change of
 * language come in the new one.
 */
using Mirevo.Activities.Evaluations;
using Mirevo.Activities.Evaluations.Panels;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.SceneBrowser.Popups;
using Mirevo.UI;
using Newtonsoft.Json.Linq;

namespace Mirevo.SceneBrowser.Activities;

public sealed class QuizScene : PopupScene
{
    private EvaluationFrame _frame = null!;
    /// <summary>
    /// The one panel on view; null until the first step that shows one.
    /// </summary>
    private SceneObject? _panel;

    public override string Name => "quiz";

    public override string About => "The panels of quizzes and questionnaires, with our own questions.";

    /// <summary>
    /// The order counts: steps that press something need the panel of an earlier step. "Choose",
    /// "Check" and "Choose right" act on the question shown before them, and "Choose four" on the
    /// scale. The indices of questions and options must suit the JSON files.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Introduction", () => Show<IntroductionDialogUI>(new IntroductionData("Quiz") { ID = "", Title = Quiz.Title, Description = Quiz.Description })),
        new("Question", ShowQuestion),
        new("Choose", () => Press(Quiz.Questions[1].Options[2].Text)),
        new("Check", () => Press(Localisation.GetText("dialog/quiz/mcq/submitButton"))),
        new("Choose right", () => Press(Quiz.Questions[1].Options[1].Text)),
        new("Passed", () => ShowResult(5, 6)),
        new("Failed", () => ShowResult(4, 6)),
        new("Several answers", ShowSeveral),
        new("Scale", () => Show<QuestionnaireLikertDialogUI>(new QuestionnaireLikertData
        {
            ID = "",
            Title = Questionnaire.Questions[0].Text,
            Description = Localisation.GetText("dialog/questionnaire/likert/description"),
            QuestionsTotal = 5,
            CurrentQuestionNumber = 1,
        })),
        new("Choose four", static () => Press("4")),
        new("Open question", () => Show<QuestionnaireFreeformDialogUI>(new QuestionnaireFreeformData
        {
            ID = "",
            Title = Questionnaire.Questions[4].Text,
            Description = Localisation.GetText("dialog/questionnaire/freeform/default"),
            QuestionsTotal = 5,
            CurrentQuestionNumber = 5,
        })),
        new("Thanks", () => Show<QuestionnaireCompletionDialogUI>(new QuestionnaireCompletionData
        {
            ID = "",
            Description = Localisation.GetText("dialog/questionnaire/completion/description"),
        })),
        new("In German", static () => Speak("de")),
        new("In French", static () => Speak("fr")),
    ];

    /// <summary>
    /// Read from disk at each use rather than kept, which is how the current language is picked up.
    /// </summary>
    private static EvaluationCustomisation Quiz => Read("first-minute-quiz");

    private static EvaluationCustomisation Questionnaire => Read("first-check-questionnaire");

    protected override void BuildPopups(SceneObject managers)
    {
        // The frame has to be there before any step runs, since Show hangs its panels on it.
        _frame = DialogStage.AddTo(new SceneObject("Step"), 0).AddChild<EvaluationFrame>();
        _frame.Show();
    }

    /// <summary>
    /// The file needs an entry under "texts" for the current language; without one this throws.
    /// </summary>
    private static EvaluationCustomisation Read(string customisation) => JObject
        .Parse(File.ReadAllText(ContentFolder.PathOf($"customisations/{customisation}.json")))["texts"]![Localisation.Language]!
        .ToObject<EvaluationCustomisation>()!;

    /// <summary>
    /// Searches all scenes for the first button with exactly this label, so the label must be in
    /// the language the panel was made in. Without a match nothing happens.
    /// </summary>
    private static void Press(string label) =>
        World.Current.Scenes.FindAll<Button>().Find(button => button.Label.Value == label)?.Clicked.Raise();

    /// <summary>
    /// Sets the language both in the settings and in Localisation, from which Read and the steps
    /// take it.
    /// </summary>
    private static void Speak(string language)
    {
        Keys.LanguageCode.Set(language);
        Localisation.SetLanguage(language);
    }

    private void Show<T>(EvaluationData data) where T : EvaluationDialog, new()
    {
        // The old panel goes first, so that Press cannot be meant for two at once. The data is set
        // before the dialog is shown, so that it opens filled.
        _panel?.Destroy();
        _panel = EvaluationDialog.ActivityOf<T>(data).Prefab.Instantiate(_frame.Object);
        var dialog = _panel.Get<EvaluationDialog>();
        dialog.SetData(data);
        dialog.Show();
    }

    /// <summary>
    /// Index 1 is the second question, hence number 2. "Choose" and its followers press the options
    /// given here.
    /// </summary>
    private void ShowQuestion() => Show<QuizMCQDialogUI>(new QuizMCQData
    {
        ID = "",
        Title = Quiz.Questions[1].Text,
        Options = Quiz.Questions[1].Options,
        QuestionsTotal = 6,
        CurrentQuestionNumber = 2,
        ShowAnswers = true,
    });

    /// <summary>
    /// The limit stands here twice, in the description and as AnswerLimit; both must be changed
    /// together.
    /// </summary>
    private void ShowSeveral() => Show<QuestionnaireMCQDialogUI>(new QuestionnaireMCQData
    {
        ID = "",
        Title = Questionnaire.Questions[2].Text,
        Description = Localisation.GetText("dialog/questionnaire/mcq/selectMultipleOptions").Replace("{limit}", "2", StringComparison.Ordinal),
        Options = Questionnaire.Questions[2].Options,
        AnswerLimit = 2,
        QuestionsTotal = 5,
        CurrentQuestionNumber = 3,
    });

    private void ShowResult(int right, int total)
    {
        // With 70 % to pass, 5 of 6 is 83 % and passes, while 4 of 6 is 67 % and fails.
        var results = new EvaluationResults { PassPercentage = 70 };
        // Each answer needs its own ID, here "0", "1" and so on; the first ones score 1 and the
        // rest 0.
        for (int i = 0; i < total; i++)
            results.Add($"{i}", i < right ? 1 : 0);
        Show<QuizCompletionDialogUI>(new QuizCompletionData
        {
            ID = "",
            Results = results,
            PassedMessage = Localisation.GetText("dialog/quiz/completion/passedMessage"),
            FailedMessage = Localisation.GetText("dialog/quiz/completion/failedMessage"),
        });
    }
}

/*
 * Plays quizzes and questionnaires from a content file to the report that is sent. Play writes the
 * questions into the file that the test backend serves and enters an EvaluationNode; Go then works
 * through the pages by their texts. The outcome is read from the name of the current step, the
 * errors shown, and Posted, which parses what the reporter was told. The constructor's IDs tie
 * these together: one names the file, the other marks the reports.
 */
using Mirevo.Accessibility;
using Mirevo.Activities.Evaluations;
using Mirevo.App.Tests.Accessibility;
using Mirevo.App.Tests.Sessions;
using Mirevo.LocalServices;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Saving;
using Mirevo.StepGraph;
using Newtonsoft.Json.Linq;

namespace Mirevo.App.Tests.Activities;

/// <summary>Quizzes and questionnaires, from the request to the event.</summary>
public sealed class EvaluationTests : IDisposable
{
    /// <summary>
    /// The essay is left out when the questions are shown, so these count as two: one right answer
    /// gives 50%.
    /// </summary>
    private const string TwoQuestions = """
        { "type": "mcq", "id": "one", "text": "First?", "options": [{ "id": "a", "text": "A1", "points": 1 }, { "id": "b", "text": "B1" }] },
        { "type": "essay", "id": "essay", "text": "Nobody can show this" },
        { "type": "mcq", "id": "two", "text": "Second?", "options": [{ "id": "a", "text": "A2", "points": 1 }, { "id": "b", "text": "B2" }] }
        """;

    /// <summary>
    /// Only an option with exactly 1 point is right: A3 has 2 points and is still marked wrong. A1,
    /// A2 and A3 therefore give 2 / 3 = 66.7%, and B3 in place of A3 gives 100%.
    /// </summary>
    private const string Quiz = $$"""
        {{TwoQuestions}},
        { "type": "mcq", "id": "three", "text": "Third?", "options": [{ "id": "a", "text": "A3", "points": 2 }, { "id": "b", "text": "B3", "points": 1 }] }
        """;

    private readonly NodeApp _node = new();
    private readonly TestBackend _backend;
    private readonly TestReporter _reporter = new();

    public EvaluationTests()
    {
        _backend = new TestBackend(App);
        ReportingManager.RegisterHandler(_reporter);
        ContentTracker.Current.SelectedCustomisationID = "asked";
        ContentTracker.Current.SelectedUniquePathwayUnitID = "course-1";
    }

    private TestApp App => _node.App;

    private static string? CurrentStep => StepSequencer.Instance!.CurrentStep?.Name;

    /// <summary>
    /// Hides the class of the same name within these tests, which is why file calls spell out
    /// System.IO.
    /// </summary>
    private string File => Path.Combine(App.Folder, "content", "customisations", "asked.json");

    /// <summary>
    /// Filters and parses again on each use, so it includes whatever has been reported up to that
    /// moment.
    /// </summary>
    private List<JObject> Posted =>
        [.. _reporter.Told.Where(static one => one.StartsWith("Posted course-1 ")).Select(static one => JObject.Parse(one["Posted course-1 ".Length..]))];

    public void Dispose()
    {
        _backend.Dispose();
        _node.Dispose();
    }

    [Fact]
    public void AFailedQuizIsReportedAndBeginsAgainWithTheSameQuestions()
    {
        // The mark is 67, just above the 66.7 that two right answers out of three reach.
        Play(EvaluationType.Quiz, Quiz, """, "passPercentage": 67, "showAnswers": true""");
        Go("Begin", "Continue");
        System.IO.File.Delete(File); // A second request would find nothing.
        App.WaitFor("1 / 3");
        Go("First?", "A1", "Check", "Continue");
        Go("Second?", "A2", "Check", "Continue");
        Go("Third?", "A3", "Check");
        App.WaitFor("Not quite. The one with the tick is right.");
        Go("Continue");
        App.WaitFor("66.7%");
        Go("Try again");

        Go("Begin", "Continue");
        // The failed attempt has been reported by the time the next one starts, and only once.
        Assert.Equal(66.7, (double)Posted.Single()["score"]!, 5);
        Go("First?", "A1", "Check", "Continue");
        Go("Second?", "A2", "Check", "Continue");
        Go("Third?", "B3", "Check", "Continue");
        App.WaitFor("100%");
        Go("Finish");
        App.RunUntil(static () => CurrentStep == "exit");
        Assert.Equal([66.7, 100], Posted.Select(static one => Math.Round((double)one["score"]!, 5)));
        // Index 2 is the third question because the essay leaves no entry among the responses.
        Assert.Equal(
            """{"questionID":"three","questionText":"Third?","type":"mcq","answers":["b"],"answersText":["B3"]}""",
            Sorted(Posted[1]["responses"]![2]!));
    }

    [Fact]
    public void WhoHasAQuizReadAloudHearsWhichAnswerWasRight()
    {
        Keys.ScreenReader.Set(true);
        ReadAloud.Record(App, "Apply");
        Play(
            EvaluationType.Quiz,
            """{ "type": "mcq", "id": "one", "text": "First?", "options": [{ "id": "a", "text": "Apply", "points": 1 }, { "id": "b", "text": "B1" }] }""",
            """, "showAnswers": true""");
        // B1 is the wrong choice, so after Check the right one, Apply, has to be read out.
        Go("Begin", "Continue", "First?", "B1");
        App.RunUntil(static () => ReadAloud.Heard == "Apply"); // Among the others.
        App.RunUntil(static () => !ScreenReaderManager.Instance!.IsReading);
        Go("Check");
        App.RunUntil(static () => ReadAloud.Heard == "Apply");
    }

    [Fact]
    public void WhoReachesExactlyTheMarkHasPassed()
    {
        Play(EvaluationType.Quiz, TwoQuestions, """, "passPercentage": 50""");
        Go("Begin", "Continue");
        // Without showAnswers, Check leads straight to the next question and there is no Continue
        // to press.
        Go("First?", "A1", "Check");
        Go("Second?", "B2", "Check");
        // One of two is 50%, equal to the mark; Finish leading to exit shows that the mark itself
        // is enough.
        Go("50%", "Finish");
        App.RunUntil(static () => CurrentStep == "exit");
        Assert.Single(Posted);
    }

    [Fact]
    public void WhoLosesTheApplicationAfterTheyPassedComesBackToTheResult()
    {
        Play(EvaluationType.Quiz, TwoQuestions, """, "passPercentage": 50""");
        Go("Begin", "Continue");
        Go("First?", "A1", "Check");
        Go("Second?", "B2", "Check");
        App.WaitFor("50%");
        // Stops on the result page before Finish. The session is then replaced by the one read
        // from disk, so only what had been saved can bring the result back.
        StepSequencer.Instance!.AbortCurrentSequence();
        ScenarioManager.Instance!.CurrentSession = SessionFiles.Current.ReadAll().Single(); // As the next start finds it.

        Play(EvaluationType.Quiz, TwoQuestions, """, "passPercentage": 50""");
        Go("50%", "Finish");
        App.RunUntil(static () => CurrentStep == "exit");
        // One report in all, with the answers from before the interruption, although no question
        // was asked again.
        Assert.Equal(["A1", "B2"], Posted.Single()["responses"]!.SelectMany(static one => one["answersText"]!.Values<string>()));

        Play(EvaluationType.Quiz, TwoQuestions, """, "passPercentage": 50""");
        Go("Begin", "Continue");
        App.WaitFor("First?"); // Next time they are asked again.
    }

    /// <summary>
    /// Likert questions are dropped from a quiz, which leaves none here. The step has to pass on to
    /// exit rather than show an empty page or report a score.
    /// </summary>
    [Fact]
    public void AQuizWithoutAQuestionEndsAtOnceAndReportsNothing()
    {
        Play(EvaluationType.Quiz, """{ "type": "likert", "id": "one", "text": "Not in a quiz" }""");
        App.RunUntil(static () => CurrentStep == "exit");
        Assert.Empty(Posted);
    }

    [Fact]
    public void AQuestionnaireSendsWhatWasAnswered()
    {
        Play(EvaluationType.Questionnaire, """
            { "type": "mcq", "id": "many", "text": "Which?", "answerLimit": 2, "options": [{ "id": "a", "text": "A" }, { "id": "b", "text": "B" }, { "id": "c", "text": "C" }] },
            { "type": "mcq", "id": "one", "text": "Which one?", "options": [{ "id": "a", "text": "A" }, { "id": "b", "text": "B" }] },
            { "type": "mcq", "id": "none", "text": "Nothing to choose", "options": null },
            { "type": "likert", "id": "scale", "text": "How much?" },
            { "type": "freeform", "id": "free", "text": "What else?" }
            """);
        Go("Begin", "Continue");
        Go("Which?", "C", "A", "B", "Continue"); // The third is one too many.
        Go("Which one?", "A", "B", "B", "Continue"); // The last counts, and cannot be taken back.
        Go("Nothing to choose", "Continue");
        Go("How much?", "2", "4", "Continue");
        App.WaitFor("What else?");
        App.World.Scenes.FindAll<TextField>().Single().Value = "  Tea and cake ";
        Go("Send");
        App.WaitFor("That was the last question");
        Go("Send");
        App.RunUntil(static () => CurrentStep == "exit");

        var responses = Posted.Single()["responses"]!;
        // The answers come in the order of the options, not of the presses: C, then A gives a, c.
        // A question without options is still reported, with an empty list.
        Assert.Equal(["""["a","c"]""", """["b"]""", "[]"], responses.Take(3).Select(static one => one["answers"]!.ToString(Newtonsoft.Json.Formatting.None)));
        Assert.Equal(["A", "C"], responses[0]!["answersText"]!.Values<string>());
        // The scale's answer is sent as a number, and the last choice replaces the first.
        Assert.Equal(new JValue(4), responses[3]!["answer"]);
        // Spaces around a typed answer are trimmed.
        Assert.Equal(new JValue("Tea and cake"), responses[4]!["answer"]);
    }

    /// <summary>
    /// One cause for each code: no internet, a server error, status 426, and a blank customisation
    /// ID. The questions themselves are written as usual, so nothing else can be the reason.
    /// </summary>
    [Theory]
    [InlineData("E003", 0)]
    [InlineData("E004", 500)]
    [InlineData("E014", 426)]
    [InlineData("E020", 0)]
    public void WithoutQuestionsTheLearnerReadsWhyAndNothingIsAsked(string code, int status)
    {
        if (code == "E020")
            ContentTracker.Current.SelectedCustomisationID = " ";
        if (status > 0)
            _backend.Faults.Add(new Fault { Path = "/customisations", Status = status });
        Play(EvaluationType.Quiz, Quiz);
        App.Run(0.5);
        // Goes offline only in the E003 row, and only after the step has been entered.
        AppSettings.Features.Internet = code != "E003";
        App.RunUntil(() => App.Errors.Count > 0);
        // Runs on after the first error, so that a repeated one would show up in the exact
        // comparison below.
        App.Run(3);
        // Cuts the code out of the message: what follows "60%>", up to the first comma.
        Assert.Equal([code], App.Errors.Select(static error => error.Message.Split("60%>")[1].Split(",")[0]));
        Assert.Null(App.Find("Begin"));
        Assert.Equal("node", CurrentStep);
    }

    /// <summary>
    /// Rebuilds the response with its properties in a fixed order, so the comparison as text does
    /// not depend on how they were sent.
    /// </summary>
    private static string Sorted(JToken response)
    {
        string[] names = ["questionID", "questionText", "type", "answers", "answersText"];
        return new JObject(names.Select(name => new JProperty(name, response[name]))).ToString(Newtonsoft.Json.Formatting.None);
    }

    /// <summary>
    /// The text in more lands behind the closed texts object, so it has to begin with a comma. The
    /// file must be written before the node is entered, which sets off the request for it.
    /// </summary>
    private void Play(EvaluationType type, string questions, string more = "")
    {
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        System.IO.File.WriteAllText(File, $$"""
            { "content": "x", "texts": { "en": { "title": "Begin", "description": "What comes", "questions": [{{questions}}] } }{{more}} }
            """);
        _node.Enter(new EvaluationNode { EvaluationType = type });
    }

    /// <summary>Waits until each can be read, and presses it.</summary>
    private void Go(params string[] texts)
    {
        foreach (string text in texts)
        {
            // A text that belongs to no button passes the first check, since null does not match
            // the pattern. That lets titles such as "First?" stand in the list to confirm the
            // page, while a button that is not ready holds things up.
            App.RunUntil(() => App.FindButton(text) is not { AnswersToPresses: false } && App.Find(text) is not null, text);
            App.Press(text);
        }
    }
}

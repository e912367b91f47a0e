/*
 * Plays survey, review and feedback nodes in a NodeApp and checks what the learner is shown, what
 * the session state keeps and what the reporter is told. The constructor registers the reporter
 * and loads the terms before a test enters its first node. A test then answers through Rate and
 * Press, which find questions and buttons by their visible text, and runs frames until CurrentStep
 * names the way the node was left by. The session belongs to the NodeApp, so a second node entered
 * in the same test meets the answers given to the first.
 */
using Mirevo.Accessibility;
using Mirevo.Activities.Feedbacks;
using Mirevo.Activities.Surveys;
using Mirevo.App.Tests.Accessibility;
using Mirevo.App.Tests.Sessions;
using Mirevo.Core.Commands;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Input;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;
using Newtonsoft.Json.Linq;
using SDL;

namespace Mirevo.App.Tests.Activities;

/// <summary>Ratings, and what a session keeps of them.</summary>
public sealed class SurveyTests : IDisposable
{
    /// <summary>
    /// The two share a GroupID and their questions, which is what makes them comparable. The IDs
    /// differ and are the first part of the term keys, as in before/people/question.
    /// </summary>
    private static readonly Survey _before = new() { ID = "before", GroupID = "sure", Questions = ["people", "silence"] };
    private static readonly Survey _after = _before with { ID = "after", Skippable = true };

    private readonly NodeApp _node = new();
    private readonly TestReporter _reporter = new();

    public SurveyTests()
    {
        ReportingManager.RegisterHandler(_reporter);
        var terms = new TermSource("unit");
        string[] parts =
        [
            "before/people/question", "before/silence/question", "after/people/question", "after/silence/question",
            "skills/hold/question", "skills/win/question", "skills/hold/header", "skills/win/header", "skills/list/leave",
            .. Enumerable.Range(1, 3).SelectMany(static n => new[] { $"before/lowScore{n}", $"after/higherScore{n}", $"after/sameScore{n}" }),
        ];
        // Each part is the key and, without a trailing 1, 2 or 3, also the text. So
        // before/lowScore1, 2 and 3 all read "before/lowScore", and a test can wait for a response
        // whichever of the three is shown.
        terms.Add("en", parts.Select(static part => new KeyValuePair<string, string>(part, part.TrimEnd('1', '2', '3'))));
        terms.Add("en", [new("feedback/helped/question", "What helped?"), new("feedback/helped/a", "A"), new("feedback/helped/b", "B")]);
        Localisation.LoadLocalisationFromScenario(terms);
    }

    private TestApp App => _node.App;

    private static string? CurrentStep => StepSequencer.Instance!.CurrentStep?.Name;

    /// <summary>
    /// Parsed from the session state at each use, so it shows what has been saved by then.
    /// </summary>
    private JArray Kept => JArray.Parse(_node.Session.GetState(StateVars.SURVEYS)!);

    public void Dispose() => _node.Dispose();

    [Fact]
    public void ASecondSurveyOfAGroupComparesWithTheFirst()
    {
        // A saved value that is no JSON must not stop the survey; it has to turn up again under
        // SURVEYS_DAMAGED.
        _node.Session.SetState(StateVars.SURVEYS, "no list");
        _node.Enter(new SurveyNode { Survey = _before, ExitSurvey = false });
        Rate("before/people/question", "2", "before/lowScore");
        // Nothing in this group has been rated before, so there is nothing to compare with yet.
        Assert.Null(App.Find("Your earlier rating"));
        Rate("before/silence/question", "3", "before/lowScore");
        App.RunUntil(static () => CurrentStep == "exit");

        _node.Enter(new SurveyNode { Survey = _after, ExitSurvey = false });
        App.WaitFor("Your earlier rating");
        Rate("after/people/question", "4", "after/higherScore");
        // The second question is left without a rating, which is possible because _after is
        // skippable. The saved entry for "after" then holds the result for "people" and none for
        // "silence".
        Press("Skip");
        App.RunUntil(static () => CurrentStep == "exit");

        Assert.Equal(
            """[{"id":"before","groupID":"sure","results":[{"questionID":"people","rating":2},{"questionID":"silence","rating":3}]},{"id":"after","groupID":"sure","results":[{"questionID":"people","rating":4}]}]""",
            Kept.ToString(Newtonsoft.Json.Formatting.None));
        Assert.Equal("no list", _node.Session.GetState("SURVEYS_DAMAGED"));
        Assert.Contains("""Rated after {"questionID":"people","rating":4,"min":1,"max":5,"text":"after/people/question"}""", _reporter.Told);
    }

    /// <summary>
    /// Without an earlier rating the new one decides by its height, otherwise the change does.
    /// Equal ratings give sameScore at 0 but perfectScore at 5. StartsWith leaves room for whatever
    /// follows the name of the answer.
    /// </summary>
    [Theory]
    [InlineData(null, 0, "lowScore")]
    [InlineData(null, 4, "highScore")]
    [InlineData(0, 1, "higherScore")]
    [InlineData(0, 0, "sameScore")]
    [InlineData(4, 3, "lowerScore")]
    [InlineData(5, 5, "perfectScore")]
    public void RatingsAreAnsweredByWhatHasChanged(int? before, int now, string answer) =>
        Assert.StartsWith(answer, SurveyUI.GetResponse(before, now, perfectScore: true));

    [Fact]
    public void AScaleMayBeginAtZeroAndAnswersToCommands()
    {
        _node.Enter(new SurveyNode { Survey = _before with { MinScore = 0, MaxScore = 2, Questions = ["people"] }, ExitSurvey = false });
        App.WaitFor("before/people/question");
        // Press waits until a button answers, but InvokeCommand does not, so the scale gets a
        // second to be ready.
        App.Run(1);
        // Four steps up are more than a scale from 0 to 2 has, and three down are more than lead
        // back from 2. The ratings going down are therefore 1, 0 and 0, and the surplus presses
        // must neither leave the scale nor wrap around.
        Command[] commands = [Command.ScoreUp, Command.ScoreUp, Command.ScoreUp, Command.ScoreUp, Command.ScoreDown, Command.ScoreDown, Command.ScoreDown];
        foreach (var command in commands)
            CommandsCentre.InvokeCommand(command);
        Press("Continue");
        App.RunUntil(static () => CurrentStep == "exit");
        Assert.Equal(0, (int)Kept[0]["results"]![0]!["rating"]!);
    }

    [Fact]
    public void ANumberIsAlsoChosenWithItsKeyAndConfirmedWithEnter()
    {
        // Key presses come in through this service, which the test hands SDL events directly.
        var input = App.World.Services.Add(new InputState(App.World));
        _node.Enter(new SurveyNode { Survey = _before with { MinScore = 0, MaxScore = 10, Questions = ["people"] }, ExitSurvey = false });
        App.WaitFor("before/people/question");
        App.Run(1);
        foreach (var key in new[] { Key.Digit4, Key.Enter })
        {
            var press = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_KEY_DOWN };
            (press.key.key, press.key.down) = ((SDL_Keycode)key, true);
            input.Receive(press);
            // A frame after each event lets the digit choose its number before Enter arrives to
            // confirm it.
            App.RunFrame();
        }
        App.RunUntil(static () => CurrentStep == "exit");
        Assert.Equal(4, (int)Kept[0]["results"]![0]!["rating"]!);
    }

    /// <param name="canSpeak">There is a microphone.</param>
    [Theory]
    [InlineData(true, "Choose, or say it.")]
    [InlineData(false, "Choose.")]
    public void NobodyIsToldToSpeakWhomNothingHears(bool canSpeak, string instructions)
    {
        var terms = new TermSource("unit");
        terms.Add("en", [new("before/people/question", "How?"), new("before/instructions", "Choose, or say it."), new("before/instructions/typed", "Choose.")]);
        Localisation.LoadLocalisationFromScenario(terms);
        // One second of silence. The two cases differ in IsPluggedIn alone, so that decides which
        // instructions appear.
        var device = new FileMicrophone(App.World.Clock, AudioClip.Silent("desk", length: 16000, channels: 1, rate: 16000)) { IsPluggedIn = canSpeak };
        AudioRecorder.Of(App.World).Replace(device);
        _node.Enter(new SurveyNode { Survey = _before, ExitSurvey = false });
        App.WaitFor(instructions);
    }

    [Fact]
    public void WhoHasAScaleReadAloudKnowsWhichEndIsWhich()
    {
        var terms = new TermSource("unit");
        terms.Add("en", [new("before/people/lowvaluetext", "Not at all"), new("before/people/highvaluetext", "Quite")]);
        Localisation.LoadLocalisationFromScenario(terms);
        _node.Enter(new SurveyNode { Survey = _before, ExitSurvey = false });
        App.WaitFor("before/people/question");
        App.Run(1);
        // Neither end of the scale is set by the survey, so the numbers beside the two texts are
        // the default 1 and 5.
        Assert.Contains("1: Not at all. 5: Quite", UIElement.OpeningOf(App.World.Scenes.Find<SurveyUI>()!.Object));
    }

    [Fact]
    public void EachQuestionIsReadAloud()
    {
        var terms = new TermSource("unit");
        terms.Add("en", [new("before/one/question", "Apply"), new("before/two/question", "Close")]);
        Localisation.LoadLocalisationFromScenario(terms);
        Keys.ScreenReader.Set(true);
        // Recording starts before the node is entered, because the first question is read without
        // any press.
        ReadAloud.Record(App, "Apply", "Close");
        _node.Enter(new SurveyNode { Survey = _before with { Questions = ["one", "two"] }, ExitSurvey = false });
        App.RunUntil(static () => ReadAloud.Heard == "Apply");
        Rate("Apply", "2");
        App.RunUntil(static () => ReadAloud.Heard == "Close");
    }

    [Fact]
    public void AnswersToALikertSurveyDecideTogether()
    {
        // Each rating picks a fragment by its position: for "people" 1 and 2 give a, 3 to 5 give
        // b; for "silence" 1 to 3 give x, 4 and 5 give y. The fragments are joined in the order of
        // this list, and the output that names the result is taken.
        var survey = new LikertSurvey
        {
            ID = "before",
            Questions = ["people", "silence"],
            Fragments = [new("people", ["a", "a", "b", "b", "b"]), new("silence", ["x", "x", "x", "y", "y"])],
            Outputs = [new("calm", ["by"]), new("shy", ["ax", "bx"])],
        };
        // Makes a node that asks one question of the shared survey. BranchResult lets it leave by
        // a lettered way instead of "exit", and without responses nothing has to be read between
        // the rating and the end.
        SurveyNode Ask(string question) => new()
        {
            Survey = survey,
            QuestionID = question,
            ExitSurvey = false,
            BranchResult = true,
            SurveyUIPrefabOverride = new SurveyUI_LikertTemplate { ShowResponses = false },
        };
        _node.Enter(Ask("silence")); // The order of the answers does not matter.
        Rate("before/silence/question", "2");
        App.RunUntil(static () => CurrentStep == "A");
        _node.Enter(Ask("people"));
        Rate("before/people/question", "3");
        App.RunUntil(static () => CurrentStep == "B");
        // "silence" 2 gives x and "people" 3 gives b, which makes "bx" and so "shy". Joined in the
        // order of asking it would be "xb", which no output has.
        Assert.Equal("shy", _node.Enter(new LikertSurveyOutputNode { LikertSurvey = survey }));
    }

    [Fact]
    public void AReviewOffersTheWeakestFirstAndAsksAgainOnlyForWhatWasTrained()
    {
        var review = new ReviewNode { Survey = new Survey { ID = "skills", Questions = ["hold", "win"] } };
        _node.Enter(review);
        Press("Continue");
        Rate("skills/hold/question", "4");
        Rate("skills/win/question", "1");
        App.WaitFor("On average 2.5: on the way");
        // "win" has 1 and "hold" has 4, so "win" comes first although it was asked second. Take(2)
        // keeps other buttons, such as the one for leaving, out of the comparison.
        Assert.Equal(["skills/win/header", "skills/hold/header"], App.World.Scenes.Find<ReviewUI>()!.Object.FindAllInChildren<Button>().Select(static one => one.Label.Value).Take(2));
        Press("skills/win/header");
        App.RunUntil(static () => CurrentStep == "win");

        // "hold" keeps its 4 and is not asked again, so the average becomes (4 + 5) / 2 = 4.5.
        // There is no Continue to press before the question this time.
        _node.Enter(review);
        Rate("skills/win/question", "5");
        App.WaitFor("On average 4.5: on firm ground");
        Press("skills/list/leave");
        App.RunUntil(static () => CurrentStep == "exit");
    }

    [Fact]
    public void WhoGoesBackToACheckpointRatesEverySkillAgain()
    {
        var review = new ReviewNode { Survey = new Survey { ID = "skills", Questions = ["hold", "win"] } };
        _node.Enter(review);
        Press("Continue");
        Rate("skills/hold/question", "4");
        Rate("skills/win/question", "1");
        Press("skills/win/header");
        App.RunUntil(static () => CurrentStep == "win");

        // Ending the stay makes the review forget that it was done: it opens with Continue again
        // and asks for "hold", which was not trained. Without this call it would go straight to
        // "win", as in the test above.
        Stay.InUnit.End();
        _node.Enter(review);
        Press("Continue");
        Rate("skills/hold/question", "4");
    }

    [Fact]
    public void AnOpinionIsSentWithWhatWasTicked()
    {
        _node.Enter(new FeedbackNode { FeedbackSetup = new Feedback { ID = "helped", OptionsIDs = ["a", "b"] } });
        App.WaitFor("What helped?");
        // Nothing is ticked yet, and an empty opinion cannot be sent.
        Assert.False(App.FindButton("Send")!.IsInteractable);
        // B takes the place of A here: the report names b alone.
        Press("A", "B", "Send");
        App.RunUntil(static () => CurrentStep == "exit");
        Assert.Contains(
            """Feedbacked helped {"questionID":"helped","questionText":"What helped?","responses":[{"optionID":"b","optionText":"B"}]}""",
            _reporter.Told);
    }

    /// <summary>
    /// Answers one question and waits until its text has gone. A current step other than "node"
    /// ends the wait too, since the text may still be there when the last question leads out of the
    /// node. With an empty response none is waited for.
    /// </summary>
    private void Rate(string question, string rating, string response = "")
    {
        App.WaitFor(question);
        Press(rating, "Continue");
        if (response.Length > 0)
            App.WaitFor(response);
        App.RunUntil(() => App.Find(question) is null || CurrentStep != "node", question);
    }

    /// <summary>
    /// Presses the buttons in the given order. Each must exist and answer to presses first; a
    /// button that is not there yet counts as not ready. The pause of 0.6 seconds comes before each
    /// press, also between two on the same page.
    /// </summary>
    private void Press(params string[] texts)
    {
        foreach (string text in texts)
        {
            App.RunUntil(() => App.FindButton(text) is { AnswersToPresses: true }, text);
            App.Run(0.6);
            App.Press(text);
        }
    }
}

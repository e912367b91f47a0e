/*
 * Plays whole conversations, by button and by voice, and checks repeats, advice, replies, jumps,
 * the final review, replays and the choice of the way out; two tests question a Conversation
 * without playing it. Play starts the step and subscribes to its answers, which land in _given as
 * the question's ID and whether the answer was right. Answer presses a button and returns once
 * that list has grown, so Play has to come first. Spoken lines are followed through
 * DialogApp.Begun.
 */
using Mirevo.App.Tests.Voice;
using Mirevo.Controls;
using Mirevo.Dialogs.Conversations;
using Mirevo.Sessions.Scripts;

namespace Mirevo.App.Tests.Dialogs;

public sealed class ConversationTests : IDisposable
{
    private readonly DialogApp _app = new();
    private readonly List<string> _given = [];

    public ConversationTests()
    {
        var terms = new TermSource("test");
        string[] answers = ["right", "wrong", "worse"];
        // Makes 27 texts, for three questions with three answers each: "talk/one/feedback2" reads
        // "Because one was wrong". Options carry a second wording after the bar, and the tests
        // find their buttons by the first.
        var texts = from question in new[] { "one", "two", "three" }
                    from i in Enumerable.Range(1, answers.Length)
                    from text in new[] { ("option", $"{question} {answers[i - 1]}|or so"), ("feedbackTitle", $"Why {question} was {answers[i - 1]}"), ("feedback", $"Because {question} was {answers[i - 1]}") }
                    select KeyValuePair.Create($"talk/{question}/{text.Item1}{i}", text.Item2);
        terms.Add("en", texts.Append(new("talk/one/prompt", "One?")).Append(new("talk/results/textAllCorrect", "All right")));
        Localisation.LoadLocalisationFromScenario(terms);
    }

    /// <summary>
    /// Exists only once a conversation has been started, so it must not be used before Play.
    /// </summary>
    private ConversationSequence Talk => _app.App.World.Scenes.Find<ConversationSequence>()!;

    [Fact]
    public void AWrongAnswerIsAskedAgainWithoutIt()
    {
        Play(Question("one"), Question("two"));
        Answer("one wrong");
        _app.App.WaitFor("one right");
        Assert.Equal("One?", Talk.OptionsDialog.Object.FindAllInChildren<Text>()[^1].Value);
        Assert.False(_app.App.FindButton("one wrong")!.IsInteractable);
        Answer("one right");
        Answer("two right");
        Assert.Equal(["one False", "one True", "two True"], _given);
        // "one" was right only at the second try and earns nothing, so the single point comes from
        // "two".
        Assert.Equal(1, Talk.Score);
    }

    [Fact]
    public void AnswersCanBeSaid()
    {
        var listener = Listener.AddTo(_app.App.World);
        Play(Question("one"));
        _app.App.RunUntil(() => listener.IsListening);
        _app.App.Run(0.5);
        // Words that match no answer must bring up a message and leave _given empty, with the
        // question still open to the next attempt.
        listener.Hear("something else");
        _app.App.WaitFor(Localisation.GetText("NOT_RECOGNISED"));
        listener.Hear("one wrong");
        _app.App.RunUntil(() => _given.Count == 1);
        _app.App.Run(0.5);
        listener.Hear("worse"); // The second that is left.
        _app.App.RunUntil(() => _given.Count == 2);
        // With "one wrong" gone, the answer heard is second among those left but third in the
        // question, so its place has to be translated back to the right button.
        Assert.False(_app.App.FindButton("one worse")!.IsInteractable);
        _app.App.Run(0.5);
        listener.Hear("one right");
        _app.App.RunUntil(() => _given.Count == 3);
        Assert.False(listener.IsListening);
    }

    [Fact]
    public void WithoutAMicrophoneNothingListens()
    {
        var listener = Listener.AddTo(_app.App.World);
        listener.Microphone.IsPluggedIn = false;
        Play(Question("one"));
        _app.App.WaitFor("one right");
        _app.App.Run(0.5);
        Assert.False(listener.IsListening);
    }

    [Fact]
    public void WhoseMicrophoneIsPulledOutHearsOfItAndIsHeardAgainAfterwards()
    {
        var listener = Listener.AddTo(_app.App.World);
        Play(Question("one"));
        _app.App.RunUntil(() => listener.IsListening);
        // Pulled out while the question is listening, not before: the learner is told, and then
        // the question returns by itself.
        listener.Microphone.IsPluggedIn = false;
        _app.App.WaitFor(Localisation.GetText("NOT_HEARD"));
        _app.App.WaitFor("One?"); // It comes back.
        listener.Microphone.IsPluggedIn = true;
        // Gives the question time to start listening again before anything is said.
        _app.App.Run(2);
        listener.Hear("one right");
        _app.App.RunUntil(() => _given.Count == 1);
    }

    [Fact]
    public void AMicrophoneThatIsPluggedInDuringAQuestionIsUsed()
    {
        var listener = Listener.AddTo(_app.App.World);
        listener.Microphone.IsPluggedIn = false;
        Play(Question("one"));
        _app.App.WaitFor("one right");
        _app.App.Run(0.5);
        // The question is already on screen without a listener, so it has to notice the microphone
        // later and not just when it opens.
        listener.Microphone.IsPluggedIn = true;
        _app.App.RunUntil(() => listener.IsListening);
    }

    [Fact]
    public void RepliesAndAdviceFollowAnAnswer()
    {
        var reply = new ConversationAnswer { ScriptSectionID = "reply", FeedbackUIOptions = ConversationAnswer.FeedbackOptions.Post, Score = 1 };
        Play(new ConversationPart { ID = "one", BeforePlay = "opening", AfterPlay = "closing", Answers = [reply] });
        Answer("one right");
        _app.App.WaitFor("Why one was right");
        // The advice comes after the reply has been spoken, and the closing words have not begun
        // while it is open. They follow once "Continue" has been pressed.
        Assert.Equal(["opening", "reply"], _app.Begun.Select(static line => line.ID));
        _app.App.Run(1);
        _app.App.Press("Continue");
        _app.App.WaitFor("All right");
        Assert.Equal("closing", _app.Begun[^1].ID);
    }

    [Theory]
    [InlineData(Conversation.ResponsePopupEnum.Text)]
    [InlineData(Conversation.ResponsePopupEnum.TextMessage)]
    public void WhoeverAnswersBadlyReadsWhatWasBadAboutIt(Conversation.ResponsePopupEnum response)
    {
        var bad = new ConversationAnswer { FeedbackUIOptions = ConversationAnswer.FeedbackOptions.Post };
        // Right and wrong hang on the score alone: the copy with a score of 1 is the right answer,
        // the two unchanged ones are wrong.
        Play(new Conversation { ID = "talk", Response = response, UserDialog = [new() { ID = "one", Answers = [bad with { Score = 1 }, bad, bad] }] });
        Answer("one wrong");
        _app.App.WaitFor("Because one was wrong");
    }

    [Fact]
    public void AdviceInPlaceOfAReplyLeadsBackToTheQuestionAndIsNotTallied()
    {
        // Shares category "a" with the right answer, so counting it would show as a tally of 2. As
        // RepeatUntilCorrectAnswer is off, it is the advice itself that must lead back to the
        // question.
        var advice = new ConversationAnswer { Category = "a", FeedbackUIOptions = ConversationAnswer.FeedbackOptions.Pre };
        var talk = new Conversation
        {
            ID = "talk",
            Script = _script,
            CategorisedAnswers = true,
            RepeatUntilCorrectAnswer = false,
            CategoryTally = [new() { Name = "a" }],
            UserDialog = [new() { ID = "one", Answers = [new() { Category = "a", Score = 1 }, advice] }, Question("two")],
        };
        Play(talk);
        Answer("one wrong");
        _app.App.WaitFor("Why one was wrong");
        _app.App.Run(1);
        _app.App.Press("Continue");
        Answer("one right");
        _app.App.WaitFor("two right");
        Assert.Equal(1, talk.CategoryTally[0].Tally);
    }

    [Fact]
    public void AQuestionThatAJumpAsksAgainCountsOnce()
    {
        var again = new ConversationAnswer { Score = 1, NextQuestion = "one" };
        Play(new ConversationPart { ID = "one", Answers = [new() { Score = 1 }, again, new()] }, Question("two"));
        Answer("one wrong"); // As good as the other, and it leads back.
        Answer("one worse");
        Answer("one right");
        Answer("two wrong");
        Answer("two right");
        // "one" is answered rightly twice but earns one point, and "two" none, as its first try
        // was wrong.
        Assert.Equal(1, Talk.Score);
        _app.App.WaitFor("Why one was worse");
        Assert.NotNull(_app.App.Find("Why two was wrong"));
        // The review lists only bad answers. The second option scored here, so it must be missing
        // although its text says "wrong".
        Assert.Null(_app.App.Find("Why one was wrong"));
    }

    /// <summary>
    /// A replay begins with the words that led to the question: its own opening if it has one,
    /// otherwise the reply to the question before.
    /// </summary>
    [Theory]
    [InlineData("", "reply")] // Which asks the second question, too.
    [InlineData("opening", "opening")]
    public void AWeakMomentCanBeLivedAgain(string question, string leadIn)
    {
        Play(
            Question("one") with { Answers = [new() { Score = 1, ScriptSectionID = "reply" }, new() { ScriptSectionID = "closing" }] },
            Question("two") with { BeforePlay = question });
        Answer("one right");
        Answer("two wrong");
        Answer("two right");
        _app.App.WaitFor("Why two was wrong");
        _app.App.Run(1);
        // Forgets the lines of the first run, so that the check below sees only those of the
        // replay.
        _app.Begun.Clear();
        _app.App.FindButton("Why two was wrong")!.Clicked.Raise();
        PauseControl.SetHard(true);
        _app.App.Run(1);
        Assert.False(UIInput.LockUIPresses); // Or nothing could end the pause.
        PauseControl.SetHard(false);
        // Nothing is pressed here: the replay gives the old answer by itself and goes on to the
        // advice on it. "Continue" then leads back to the review, and from there out of the step.
        _app.App.WaitFor("two wrong");
        Assert.Equal([leadIn], _app.Begun.Select(static line => line.ID));
        _app.App.WaitFor("Because two was wrong");
        _app.App.Run(1);
        _app.App.Press("Continue");
        _app.App.WaitFor("Why two was wrong");
        _app.App.Run(1);
        _app.App.Press("Continue");
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is not ConversationNode);
    }

    /// <summary>
    /// In "aabbc" a and b both have two, and in "abbcc" b and c do: the earlier category wins a
    /// tie. "abc" is even, which yields 3, the port after those of the three categories.
    /// </summary>
    [Theory]
    [InlineData("aabbc", false, "categories 0")]
    [InlineData("abbcc", false, "categories 1")]
    [InlineData("abc", true, "categories 3")]
    public void KindsOfAnswersDecideWhereItGoesOn(string answers, bool evenIsSpecial, string port)
    {
        var talk = new Conversation
        {
            CategorisedAnswers = true,
            CheckForEvenlyDistributed = evenIsSpecial,
            CategoryTally = [new() { Name = "a" }, new() { Name = "b" }, new() { Name = "c" }],
        };
        foreach (char answer in answers)
            talk.AddToCategoryTally($"{answer}");
        int winner = evenIsSpecial ? talk.CheckIfCategoryTalliesAreEvenlyDistributed() : talk.CalculateWinningCategory();
        Assert.Equal(port, ConversationNode.PortOf(winner));
        Assert.Contains(port, new ConversationNode { Conversation = talk }.Outputs);
    }

    [Fact]
    public void TheFirstWordsCanBeSkippedAndNothingIsAskedThen()
    {
        Play(Question("one") with { BeforePlay = "opening" });
        _app.App.RunUntil(() => _app.Begun.Count == 1);
        // Asked for during the opening line. The whole step must end, with the voice silenced and
        // no question put.
        Talk.RequestSkip();
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is not ConversationNode);
        Assert.Empty(_given);
        Assert.False(_app.Voice.IsPlaying);
    }

    [Fact]
    public void AuthorsHearWhatLearnersWouldMiss()
    {
        var talk = new Conversation
        {
            Script = _script,
            UserDialog = [new() { ID = "one", BeforePlay = "greeting", Answers = [new() { NextQuestion = "nine", Score = 1 }, new()] }, new() { ID = "two" }],
        };
        // This conversation has one mistake of each kind: a question without answers, a section
        // that _script lacks and a jump to an unknown question.
        Assert.Equal(
            ["question \"two\" has no answers", "there is no section \"greeting\"", "there is no question \"nine\""], talk.FindProblems());
        Assert.Equal(["conversation/one/option1", "conversation/one/option2"], (talk with { DisplayFinalReviewUI = false }).FindTerms());
        // The review adds its own texts, and feedback only for option 2: option 1 scores and so
        // never needs any. Skip(2) passes over the two option texts checked above.
        string[] review = ["results/header", "results/text", "results/textAllCorrect", "one/feedbackTitle2", "one/feedback2"];
        Assert.Equal(review.Select(static term => $"conversation/{term}"), talk.FindTerms().Skip(2));
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Each section holds a one-second line with the section's own ID, so Begun can be compared
    /// with section names.
    /// </summary>
    private static readonly Script _script = new()
    {
        Sections = [.. new[] { "opening", "reply", "closing" }.Select(static id => DialogApp.Section(id, DialogApp.Line(id, 1)))],
    };

    /// <summary>The first answer is right.</summary>
    private static ConversationPart Question(string id) => new() { ID = id, Answers = [new() { Score = 1 }, new(), new()] };

    private void Play(params ConversationPart[] questions) => Play(new Conversation { ID = "talk", Script = _script, UserDialog = [.. questions] });

    private void Play(Conversation conversation)
    {
        _app.Play(new ConversationNode { Conversation = conversation });
        // Has to come after the step has started, as the sequence it subscribes to does not exist
        // before.
        Talk.OnAnswerGiven += (_, question, isRight) => _given.Add($"{question} {isRight}");
    }

    private void Answer(string answer)
    {
        // Counts instead of looking for the text, since the same question can be answered several
        // times with the same result.
        int before = _given.Count;
        // A button may exist while it is hidden or barred, for instance after a wrong answer, so
        // both are waited out.
        _app.App.RunUntil(() => _app.App.FindButton(answer) is { IsInteractable: true } button && button.Object.ActiveInTree);
        _app.App.Run(0.5);
        _app.App.Press(answer);
        _app.App.RunUntil(() => _given.Count > before);
    }
}

/*
 * Plays a conversation of three questions with addons attached and checks what the answers do to
 * scores, to animators on a screen in the scene, and to the way out of the step. A test first
 * calls AddPart for each animator it wants to watch, then Play with the addons, then Answer with
 * the text of a button. The animators stay in _parts under their IDs, where the test reads their
 * state and numbers.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.Dialogs.Conversations;
using Mirevo.Dialogs.Conversations.Addons;
using Mirevo.Engine.UI.Animation;
using Mirevo.SceneStaging.Screens;

namespace Mirevo.App.Tests.Dialogs;

public sealed class ConversationAddonTests : IDisposable
{
    private readonly DialogApp _app = new();
    /// <summary>
    /// Holds the latest animator for each ID: adding an ID again, as on a new slide, replaces the
    /// old one.
    /// </summary>
    private readonly Dictionary<string, StateAnimator> _parts = [];
    /// <summary>
    /// Initialisers run in the order of the fields, so this has to stay below _app, which sets up
    /// the application that the screen is made in.
    /// </summary>
    private TVAnimationMaster _screen = MakeScreen();

    public ConversationAddonTests()
    {
        var terms = new TermSource("test");
        // Gives the buttons predictable texts: "talk/one/option2" reads "one 2", which is the
        // second answer to the first question.
        terms.Add("en", from question in new[] { "one", "two", "three" } from i in Enumerable.Range(1, 3) select KeyValuePair.Create($"talk/{question}/option{i}", $"{question} {i}"));
        Localisation.LoadLocalisationFromScenario(terms);
    }

    private static Session Session => ScenarioManager.Instance!.CurrentSession!;

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 1)]
    [InlineData(6, 2)]
    public void TheSumOfAnswersDecidesTheWayOut(int value, int way)
    {
        // "one 2" is the only answer given in category B, so the sum equals the value. The
        // thresholds 3 and 6 belong to the upper way: 2 leaves by way 0, 3 by way 1 and 6 by way
        // 2.
        Play(new ExitViaCustomPort { CategoryValueChanges = [new("B", value)], ExitTresholds = [3, 6] });
        Answer("one 2");
        Answer("one 1");
        Answer("two 1");
        Answer("three 1");
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
        Assert.Equal($"way {way}", _app.Sequencer.CurrentStep!.Name);
    }

    [Fact]
    public void BarsGrowByWhatAnswersScore()
    {
        AddPart("FillLevelA");
        Play(new UpdateBarsBasedOnCategory());
        Answer("one 1");
        // A point is worth 0.2 here: the first answer scores 2 and gives 0.4, the next scores 1
        // and brings the bar to 0.6.
        Assert.Equal(0.4f, _parts["FillLevelA"].GetNumber("FillLevel"), 0.001f);
        Answer("two 1");
        Assert.Equal(0.6f, _parts["FillLevelA"].GetNumber("FillLevel"), 0.001f);
    }

    [Fact]
    public void OnlyFirstTriesCount()
    {
        AddPart("one/1");
        AddPart("one/2");
        Play(
            new CountConversationAnswersAddon { FirstAnswerOnly = true, CountCorrect = true, Categories = [new("A", "straight"), new("B", "example")] },
            new ScoreAnimateTableCell());
        Answer("one 2");
        Answer("one 1");
        // The wrong first try was of category B and counts as "example"; the right second try adds
        // nothing to any of the three.
        Assert.Equal(("0", "0", "1"), (Session.GetState("correctScore"), Session.GetState("straight"), Session.GetState("example")));
        // The number in a cell's ID is that of the try, not of the option: the first try was
        // option 2 and wrong, so "one/1" shows "incorrect".
        Assert.Equal(("incorrect", "correct"), (_parts["one/1"].State, _parts["one/2"].State));
        Answer("two 1");
        Assert.Equal(("1", "1", "1"), (Session.GetState("correctScore"), Session.GetState("straight"), Session.GetState("example")));
    }

    [Fact]
    public void ARightAnswerTellsTheCellsOfTheOthers()
    {
        foreach (string category in new[] { "A", "B", "C" })
            AddPart($"one/{category}");
        Play(new ScoreAnimateCategoryCell(), new ScoreAnimateOtherAnswersOnCorrect { AnswerCategories = ["A", "B", "C"] });
        Answer("one 2");
        Assert.Equal(["", "incorrect", ""], States());
        Answer("one 1");
        // Category A was right, so its cell says so and the rest become "other", even B, which had
        // been marked "incorrect" before.
        Assert.Equal(["correct", "other", "other"], States());

        IEnumerable<string> States() => _parts.Values.Select(static part => part.State);
    }

    /// <summary>
    /// With four steps a point moves the cursor by 0.5. The first answer is worth 1 and the second
    /// -1: added up they bring it back to 0, while on its own the second puts it at -0.5.
    /// </summary>
    [Theory]
    [InlineData(BlendTreeAnimatorController.CursorAnimationModes.Cumulative, 0.5f, 0f)]
    [InlineData(BlendTreeAnimatorController.CursorAnimationModes.SingleAnswer, 0.5f, -0.5f)]
    public void ACursorFollowsTheAnswers(BlendTreeAnimatorController.CursorAnimationModes mode, float first, float second)
    {
        AddPart("cursor");
        Play(new BlendTreeAnimatorController
        {
            CursorAnimationMode = mode,
            TvAnimatorId = "cursor",
            Steps = 4,
            CategoryValueChanges = [new("A", 1), new("B", -1)],
        });
        Answer("one 1");
        _app.App.Run(1.5);
        Assert.Equal(first, _parts["cursor"].GetNumber("cursor"), 0.001f);
        Answer("two 2");
        _app.App.Run(1.5);
        Assert.Equal(second, _parts["cursor"].GetNumber("cursor"), 0.001f);
    }

    [Fact]
    public void AnswersShowOnTheSlideThatIsThereNow()
    {
        AddPart("cursor");
        AddPart("one/1");
        var cursor = new BlendTreeAnimatorController { TvAnimatorId = "cursor", CategoryValueChanges = [new("A", 1)] };
        Play(new ScoreAnimateTableCell(), cursor);
        Answer("one 1");
        // Replaces the slide in the middle of the conversation. The addons must find the new
        // animators, and the cursor must show 2, the sum of both answers, although its new
        // animator never saw the first.
        _screen.Object.DestroyNow();
        _screen = MakeScreen();
        AddPart("cursor");
        AddPart("two/1");
        Answer("two 1");
        Assert.Equal(("correct", 2f), (_parts["two/1"].State, _parts["cursor"].GetNumber("cursor")));
    }

    private static TVAnimationMaster MakeScreen() => new SceneObject("Wall").Add<Canvas>().AddChild<TVAnimationMaster>();

    private void AddPart(string id)
    {
        var part = _screen.AddChild<Box>();
        // The nameless state comes first, so a part that no trigger has reached reads as "".
        _parts[id] = part.Object.Add(new StateAnimator
        {
            States = [new(""), .. new[] { "correct", "incorrect", "other" }.Select(static trigger => new AnimatorState(trigger) { Trigger = trigger })],
        });
        part.Object.Add(new TVAnimator { AnimationData = [new() { ID = id, Animator = _parts[id] }] });
        // Has the screen look for its animators again, as this one was added after the screen was
        // made.
        _screen.FindAllTVAnimatorsInChildren();
    }

    /// <summary>The first answers are right: those of "one" score 2, those of "two" 1.</summary>
    private void Play(params ConversationAddon[] addons)
    {
        var node = new ConversationNode
        {
            Conversation = new Conversation
            {
                ID = "talk",
                RandomiseAnswers = false,
                DisplayFinalReviewUI = false,
                UserDialog = [Question("one", 2), Question("two", 1), Question("three", 1)],
            },
            ConversationAddonsPrefabs = [.. addons.Select(static addon => new MadeAddon(addon))],
        };
        var graph = Sample.Graph("test", node);
        // Each way out leads to a waiting step of its own, so the name of the step where the
        // sequencer stops tells which port was taken.
        foreach (int way in Enumerable.Range(0, 3))
            graph.Connect(node, ConversationNode.PortOf(way), graph.Add($"way {way}", new WaitingStep()));
        _app.Sequencer.ClearStackAndPlay(graph, "");
    }

    private static ConversationPart Question(string id, int score) => new()
    {
        ID = id,
        Answers = [new() { Category = "A", Score = score }, new() { Category = "B" }, new() { Category = "C" }],
    };

    /// <summary>
    /// Waits for the text before pressing it, then lets 2.5 seconds pass, so that the reaction to
    /// the answer is over when the test looks or answers again.
    /// </summary>
    private void Answer(string text)
    {
        _app.App.WaitFor(text);
        _app.App.Run(0.5);
        _app.App.Press(text);
        _app.App.Run(2.5);
    }
}

/*
 * Runs a conversation of five questions with every score display attached, so that each can be
 * watched as answers come in. BuildParts sets up the managers, a dialog stage with a step
 * sequencer inside it, and the texts. Ask builds a graph around one ConversationNode with its
 * add-ons and plays it, and Answer presses a button in the dialog that is open. Category names and
 * question IDs link texts, screen parts and add-ons, so they have to match throughout.
 */
using Mirevo.Core;
using Mirevo.Core.Texts;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Conversations;
using Mirevo.Dialogs.Conversations.Addons;
using Mirevo.Engine;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Screens;

public sealed class ConversationScoresScene : ApplicationScene
{
    /// <summary>
    /// The names of bars and cells and their text keys are built from these: A gives FillLevelA and
    /// bars/A.
    /// </summary>
    private static readonly string[] _categories = ["A", "B", "C"];
    /// <summary>
    /// In the order of the answers in Ask: the first belongs to category A, the second to B, the
    /// third to C.
    /// </summary>
    private static readonly string[] _answers = ["Tell me more.", "When was that?", "That happened to me, too."];

    private StepSequencer _steps = null!;

    public override string Name => "conversation-scores";

    public override string About => "Everything on a screen that can follow the answers of a conversation: marks, lights, bars and a cursor.";

    /// <summary>
    /// The last step does nothing when there is no QEN_Bars, unlike a lookup that insists on its
    /// target.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Ask", Ask),
        new("First answer", () => Answer(0)),
        new("Second answer", () => Answer(1)),
        new("Third answer", () => Answer(2)),
        new("Show the bars again", static () => ScriptTarget.Find("QEN_Bars")?.SetCommand("Replay")),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        var managers = new SceneObject("Managers");
        managers.Add<ScenarioManager>().CurrentSession = new Session();
        managers.Add<AnimationManager>();
        managers.Add<ReplayBarsBasedOnCategory>();
        var stage = new SceneObject("Screen").Add<Canvas>().AddChild<DialogStage>().Fill();
        // Lies within the dialog stage. Answer searches beneath this object for the open dialog.
        var steps = new SceneObject("Steps", stage.Object);
        steps.Add<Box>().Fill();
        _steps = steps.Add<StepSequencer>();
        var texts = new TermSource(Name);
        // Five questions with three answers make 15 texts, with keys such as
        // conversation-scores/question1/option1. The first two parts are the conversation's ID and
        // the question's ID, and options count from 1.
        texts.Add("en", from question in Questions()
                        from i in Enumerable.Range(0, _answers.Length)
                        select KeyValuePair.Create($"{Name}/{question}/option{i + 1}", _answers[i]));
        texts.Add("en", new Dictionary<string, string>
        {
            ["bars/A"] = "Asks on",
            ["bars/B"] = "Asks for facts",
            ["bars/C"] = "About oneself",
            ["bars/total"] = "All in all",
            ["bars/cursor"] = "With them",
            ["bars/ask"] = "They wanted to go on",
            ["conversation/questions"] = "Questions",
        });
        Localisation.LoadLocalisationFromScenario(texts);
    }

    /// <summary>
    /// Gives question1 to question5 to the texts, the screen and the conversation alike, so a
    /// change of the number reaches all three.
    /// </summary>
    private static IEnumerable<string> Questions() => Enumerable.Range(1, 5).Select(static number => $"question{number}");

    /// <summary>Parts for all add-ons below.</summary>
    private static ScoreScreenTemplate MakeScreen() => new()
    {
        Bars = [.. _categories.Select(static category => new ScoreRow($"FillLevel{category}", $"bars/{category}", category)), new("total", "bars/total")],
        Questions = [.. Questions()],
        Cells = [.. _categories.Select(static category => new ScoreRow(category, $"bars/{category}"))],
        CellQuestions = [.. Questions()],
        Cursor = new("cursor", "bars/cursor"),
        Results = [new("question2_wrong", "bars/ask")],
    };

    /// <summary>
    /// Builds everything anew, so a press in the middle of a conversation starts it again from the
    /// first question.
    /// </summary>
    private void Ask()
    {
        var graph = new MVNodeGraph(Name);
        // The first answer counts 1, the second 0 and the third -1. The cursor and the choice of
        // exit share this list, so both go by the same figures.
        var changes = new List<CategoryValueChange> { new("A", 1), new("B", 0), new("C", -1) };
        // The best answer scores 2, and five of them make 10, the Max given to
        // UpdateImageFillBasedOnUserScore. With another number of questions, that Max has to
        // change too. The answers are not shuffled, which keeps the steps' numbers in line with
        // the categories.
        var talk = graph.Add("conversation", new ConversationNode
        {
            Conversation = new Conversation
            {
                ID = Name,
                RepeatUntilCorrectAnswer = false,
                RandomiseAnswers = false,
                DisplayFinalReviewUI = false,
                UserDialog = [.. Questions().Select(static id => new ConversationPart
                {
                    ID = id,
                    Answers = [new() { Category = "A", Score = 2 }, new() { Category = "B", Score = 1 }, new() { Category = "C" }],
                })],
            },
            ConversationAddonsPrefabs =
            [
                MakeScreen(),
                AddonOf<TrafficLightConversationAddon>(),
                AddonOf<ScoreAnimatePerQuestionController>(),
                AddonOf<ScoreAnimateCategoryCell>(),
                AddonOf<DisplayConversationAnswersAddon>(),
                AddonOf<UpdateBarsBasedOnCategory>(),
                new Addon(static () => new ScoreAnimateOtherAnswersOnCorrect { AnswerCategories = [.. _categories] }),
                new Addon(static () => new UpdateImageFillBasedOnUserScore { TvAnimatorID = "total", Max = 10 }),
                new Addon(() => new BlendTreeAnimatorController { TvAnimatorId = "cursor", Steps = 10, CategoryValueChanges = changes }),
                new Addon(() => new ExitViaCustomPort { CategoryValueChanges = changes, ExitTresholds = [0, 3] }),
            ],
        });
        graph.Connect(graph.Add("start", new StartNode()), "exit", talk);
        // Connects three ways out, one more than the two thresholds 0 and 3, since two limits
        // divide a range into three. Each leads to a practically endless pause, so the sequence
        // doesn't run out after the last question.
        foreach (int way in Enumerable.Range(0, 3))
            graph.Connect(talk, ConversationNode.PortOf(way), graph.Add($"way {way}", new PauseNode { Duration = float.MaxValue }));
        // Stops the running sequence before the stack is cleared and the new graph starts.
        _steps.AbortCurrentSequence();
        _steps.ClearStackAndPlay(graph, "");
    }

    private void Answer(int number)
    {
        // Acts only while a dialog is visible and still unanswered, so early and repeated presses
        // are ignored. The number counts from 0.
        if (_steps.Object.FindInChildren<OptionsDialog>() is { Visible: true, SelectionMade: false } options)
            options.ButtonClicked(number);
    }

    /// <summary>
    /// For add-ons that need no settings; a new one is made each time the template is built.
    /// </summary>
    private static Addon AddonOf<T>() where T : StepAddon, new() => new(static () => new T());
}

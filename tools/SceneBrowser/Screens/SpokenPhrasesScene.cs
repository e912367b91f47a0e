/*
 * Shows how a screen counts open and closed questions in what a learner says or writes. BuildParts
 * registers a simulated recogniser, loads the phrase lists, lays out gauges and lights and
 * attaches two add-ons to the dialog stage. Say sends a phrase through the recogniser and then
 * shows the transcript from the session state. Answer plays a recording step with written input
 * instead, and Write fills in and confirms the field that this step opens.
 */
using Mirevo.Activities.Answers;
using Mirevo.Activities.Answers.Addons;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI;
using Mirevo.Voice;

namespace Mirevo.SceneBrowser.Screens;

public sealed class SpokenPhrasesScene : ApplicationScene
{
    /// <summary>
    /// The slash belongs to the prefix: the lists are stored as "phrases/open" and
    /// "phrases/closed", and the add-ons get the same prefix.
    /// </summary>
    private const string Phrases = "phrases/";

    private readonly Hearing _hearing = new();
    private StepSequencer _steps = null!;
    private Text _transcript = null!;

    public override string Name => "spoken-phrases";

    public override string About => "A screen that follows the phrases in an answer: open questions against closed ones.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Say: What happened?", () => Say("What happened?")),
        new("Say: Was it good?", () => Say("Was it good?")),
        new("Answer in writing", Answer),
        new("Write an open question", () => Write("And what did she say?")),
        new("Write a closed question", () => Write("Was it late?")),
    ];

    protected override void BuildParts(World world)
    {
        Keys.VoiceAlternativeInput.Set(false);
        // A world that already has a recogniser keeps it.
        if (world.Services.Find<ISpeechRecognition>() is null)
            world.Services.Add<ISpeechRecognition>(_hearing);
        var texts = new TermSource(Name);
        // The phrases of a set are separated by commas, and one may have several words, such as
        // "tell me". "What happened?" has "what" from the open set, "Was it good?" has "was" from
        // the closed one.
        texts.Add("en", [new($"{Phrases}closed", "was, did, is"), new($"{Phrases}open", "what, how, why, tell me")]);
        Localisation.LoadLocalisationFromScenario(texts);
        // Say reads the transcript from this session's state, so the session has to be there
        // before the first phrase.
        new SceneObject("Managers").Add<ScenarioManager>().CurrentSession = new Session();
        var panel = MeetingRoom.AddScreen(MeetingRoom.Enter());
        // The set names have to match the ends of the text ids above. For "open" this makes the
        // gauge words_open and the lights open_1 to open_5; "words" is also the AnimationID of the
        // detection add-on below.
        foreach (string set in new[] { "open", "closed" })
        {
            panel.AddText($"Questions: {set}", TypeStyle.Caption);
            panel.AddGauge($"words_{set}", "words");
            var points = panel.AddRow(Space.Tiny);
            for (int i = 1; i <= 5; i++)
                points.AddLight($"{set}_{i}", Palette.Accent);
        }
        _transcript = panel.AddText("");
        panel.Object.Add<TVAnimationMaster>();
        var stage = new SceneObject("Screen").Add<Canvas>().AddChild<DialogStage>().Fill();
        var steps = new SceneObject("Steps", stage.Object);
        steps.Add<Box>().Fill();
        _steps = steps.Add<StepSequencer>();
        new Addon(static () => new PhrasesDetectionSlideUpdate { LocalisationID = Phrases, AnimationID = "words" }).Instantiate(stage.Object);
        new Addon(static () => new SaveTranscriptToStateAddon { StateID = "said" }).Instantiate(stage.Object);
    }

    private void Say(string phrase)
    {
        // Goes back to speech, as Answer may have switched to writing.
        Keys.VoiceAlternativeInput.Set(false);
        _hearing.Hear(phrase);
        // Hear calls its subscribers before it returns, so what they store under "said" can be
        // read at once. Without such a state the line is emptied.
        _transcript.Value = ScenarioManager.Instance!.CurrentSession!.GetState("said") ?? "";
    }

    private void Answer()
    {
        // Set before the graph plays, so that the recording step begins with writing allowed.
        Keys.VoiceAlternativeInput.Set(true);
        var graph = new MVNodeGraph(Name);
        var answer = graph.Add("answer", new RecordingNode
        {
            RecordingData = new RecordingData { ID = "answer" },
            DisableUI = true,
            AddOnPrefabs =
            [
                new Addon(static () => new PhrasesAnalysisAddon { LocalisationID = Phrases }),
                new Addon(static () => new MostPhrasesAnalysisAddon { LocalisationID = Phrases, DefaultID = "open", ShouldAnimate = false }),
            ],
        });
        graph.Connect(graph.Add("start", new StartNode()), "exit", answer);
        // Holds the graph on a pause after the answer instead of letting it end, which leaves time
        // to look at the screen.
        graph.Connect(answer, "exit", graph.Add("look at the screen", new PauseNode { Duration = float.MaxValue }));
        _steps.AbortCurrentSequence();
        _steps.ClearStackAndPlay(graph, "");
    }

    private void Write(string text)
    {
        // There is no field until "Answer in writing" has opened one, and then the step does
        // nothing.
        if (_steps.Object.FindInChildren<TextField>() is not { } field)
            return;
        field.Value = text;
        // The text is set before the click, which hands it in. The search goes up from the field
        // to its popup and takes the last primary button in it; without a popup or such a button
        // nothing is pressed.
        field.Object.FindInParents<PopupUI>()?.Object.FindAllInChildren<Button>().FindLast(static button => button.Style == ControlStyle.Primary)?.Clicked.Raise();
    }

    /// <summary>Hears what the steps say.</summary>
    private sealed class Hearing : ISpeechRecognition
    {
        public event Action<string>? PhraseProcessedEvent;

        public bool IsPhraseClear => true;

        public IReadOnlyList<string> PhrasesList { get; set; } = [];

        public bool IsListening => true;

        /// <summary>
        /// Raises the event on the caller's thread, and does nothing while nobody has subscribed.
        /// </summary>
        public void Hear(string phrase) => PhraseProcessedEvent?.Invoke(phrase);

        public Task StartListeningAsync(string? languageCodeOverride = null) => Task.CompletedTask;

        public void StopListening()
        {
        }
    }
}

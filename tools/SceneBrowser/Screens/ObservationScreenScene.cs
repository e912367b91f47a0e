/*
 * Stages an observation exercise in a meeting room, where screens list behaviours to notice and
 * react when one is flagged. BuildParts makes the board, the dialog stage, the sequencer and the
 * texts, then puts a slide on both screens. Watch builds a script and a graph from the same
 * behaviour table and plays it on the sequencer that BuildParts stored. The behaviour keys tie
 * texts, slides and observations together, so they have to agree in all three.
 */
using Mirevo.Activities.Observing;
using Mirevo.Activities.Observing.Screens;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Screens;

public sealed class ObservationScreenScene : ApplicationScene
{
    private const string BoardID = "Board";

    /// <summary>
    /// The key becomes the end of the text ids, such as "observation/phone" and "board/list/phone",
    /// and the key of the observation in Watch. The order matters too, because Watch pairs the
    /// entries with its pauses by position.
    /// </summary>
    private static readonly (string Key, string Text)[] _behaviours =
    [
        ("phone", "Somebody looks at their phone"), ("ends", "Somebody ends another's sentence"), ("asks", "Somebody asks what happened next"),
    ];

    private StepSequencer _steps = null!;

    public override string Name => "observation-screen";

    public override string About => "What there is to notice in a scene, on a screen that marks what was noticed.";

    /// <summary>
    /// "Flag it" does nothing until "Watch" has put an ObservationSequence under the sequencer.
    /// "Wait" is empty on purpose: Snapshot runs a second of scene time after each step, so it only
    /// lets the script go on.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Watch", Watch),
        new("Flag it", () => _steps.Object.FindInChildren<ObservationSequence>()?.Press_NegativeButton(fromTimeBasedAlternativePopup: false)),
        new("Wait", static () => { }),
    ];

    protected override void BuildParts(World world)
    {
        Keys.HideCountdown.Set(true);
        Keys.CaptionsEnabled.Set(true);
        var eyes = MeetingRoom.Enter();
        // The object's name is what FindByName and TargetTVID look for later, hence the shared
        // constant.
        var board = new SceneObject(BoardID, eyes.Object);
        board.Transform.LocalPosition = new Vector3(-1, -0.1f, 2.2f);
        board.Add(new WorldSpaceDisplayScreen { Size = new Vector2(1.1f, 0.62f) });
        new SceneObject("Managers").Add<AnimationManager>();
        new SceneObject(CaptionsTarget.DEFAULT_CAPTIONS_ID).Add<CaptionsTarget>();
        var stage = new SceneObject("Screen").Add<Canvas>().AddChild<DialogStage>().Fill();
        var steps = new SceneObject("Steps", stage.Object);
        steps.Add<Box>().Fill();
        _steps = steps.Add<StepSequencer>();
        var texts = new TermSource(Name);
        // The behaviours are registered twice, because the exercise reads them under
        // "observation/" and the board's slide under "board/list/". The title under "tv/" belongs
        // to the other screen.
        texts.Add("en", [.. _behaviours.Select(static one => KeyValuePair.Create($"observation/{one.Key}", one.Text)), new("observation/observationUI/singleCategory", "Not listening")]);
        texts.Add("en", [.. _behaviours.Select(static one => KeyValuePair.Create($"board/list/{one.Key}", one.Text)), new("tv/title", "Not listening")]);
        Localisation.LoadLocalisationFromScenario(texts);
        // Both slides name texts by id, so this follows the loading of the texts. The screens must
        // exist by now as well, since Show does not check for a missing one.
        Show("TV", "tv");
        Show(BoardID, "board");
    }

    private static void Show(string screen, string texts) => WorldSpaceDisplayScreen.FindByName(screen)!
        .ChangeScreenSlide(new SlideTrigger { ID = texts, SlidePrefab = "Observations", LocalisationID = texts });

    /// <summary>Silent lines that can be read.</summary>
    private static SpeechPart Line(string pause, string text) => new() { Id = pause, Captions = [new Caption(text, 0)] };

    private void Watch()
    {
        // An observation refers to its line by id, so each behaviour needs an id of its own. These
        // are three different strings, though they spell the same number.
        string[] pauses = ["PAUSE3", "PAUSE3.0", "PAUSE3.00"];
        // Each behaviour gives two lines, its own and a neutral one after it. With the opening
        // line that makes 1 + 3 * 2 = 7 parts, and "phone" is tied to PAUSE3, "ends" to PAUSE3.0
        // and "asks" to PAUSE3.00. Zip stops at the shorter list, so a fourth behaviour needs a
        // fourth pause.
        var lines = _behaviours.Zip(pauses).SelectMany(static pair => new[] { Line(pair.Second, $"{pair.First.Text}."), Line("PAUSE2", "Somebody speaks.") });
        var graph = new MVNodeGraph(Name);
        var watch = graph.Add("watch", new ObservationNode
        {
            Observation = new ObservationData
            {
                Script = new Script { Sections = [new ScriptSection { Parts = [Line("PAUSE1", "A meeting begins."), .. lines] }] },
                Rounds =
                [
                    new ObservationRound
                    {
                        VisibleOnScreen = true,
                        Observations = [.. _behaviours.Zip(pauses).Select(static pair => new Observation { Key = pair.First.Key, SpeechPartIDs = [pair.Second] })],
                    },
                ],
            },
            AddOnPrefabs =
            [
                new Addon(static () => new DisplayObservationSlideTable()),
                new Addon(static () => new SlideModifyObservationTable()),
                new Addon(static () => new SlideModifyOnObservationTrigger
                {
                    TargetTVID = BoardID,
                    Action = SlideModifyOnObservationTrigger.ActionType.HighlightList,
                }),
            ],
        });
        graph.Connect(graph.Add("start", new StartNode()), "exit", watch);
        // Ends a run that is still going, so that "Watch" can be chosen again at any time.
        _steps.AbortCurrentSequence();
        _steps.ClearStackAndPlay(graph, "");
    }
}

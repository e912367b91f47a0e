/*
 * Stages a panel of three people who speak from a script, ask the learner and react to the answer.
 * BuildParts mounts the unit's content, loads its conversation and terms, places the camera in the
 * learner's seat, creates the managers and starts SeatCR, which seats the panel one by one. Speak
 * then plays a section of the script directly, while Ask runs the whole conversation as a graph.
 * Both use the same sequencer, and both need the people to be seated.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Conversations;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.Menus.Behaviours;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Scripts;
using Mirevo.SceneBrowser.People;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Dialogs;

public sealed class InterviewScene : ApplicationScene
{
    /// <summary>
    /// Serves as the folder below units, as the name the pack is mounted under and as the first
    /// part of the asset reference, so the three always agree.
    /// </summary>
    private const string Unit = "panel-interview";

    /// <summary>
    /// The name is the one the avatar is loaded under, and in lower case it is also the model:
    /// "Anna" loads "anna". The seat must be a child of the room. IsReady compares the number of
    /// loaded avatars with the length of this list.
    /// </summary>
    private static readonly (string Name, string Seat)[] _panel = [("Anna", "Seat1"), ("Samuel", "Seat2"), ("David", "Seat3")];

    private SceneObject _room = null!;
    private Transform _eyes = null!;
    private StepSequencer _steps = null!;
    private Conversation _conversation = null!;

    public override string Name => "interview";

    public override string About => "People who speak what a script says, with captions, ask you and react to your answer.";

    /// <summary>Everybody has come.</summary>
    public bool IsReady => AvatarManager.Instance!.LoadedAvatars.Count == _panel.Length;

    /// <summary>
    /// The caption steps write to the same settings that BuildParts sets, so their effect can be
    /// compared while someone speaks. "Answer" does nothing unless an options dialog is open below
    /// the sequencer.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Large captions", static () => Keys.CaptionsFontSizeMultiplier.Set(200)),
        new("Usual captions", static () => Keys.CaptionsFontSizeMultiplier.Set(100)),
        new("Without ground", static () => Keys.CaptionsBackground.Set(false)),
        new("On dark ground", static () => Keys.CaptionsBackground.Set(true)),
        new("Speak", Speak),
        new("Ask", Ask),
        new("Answer", () => _steps.Object.FindInChildren<OptionsDialog>()?.SimulateButtonClick(1)),
    ];

    public void Speak()
    {
        // Chooses the script by the current language at each call, so a change of language counts
        // from the next "Speak".
        var script = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, _conversation.Script)!;
        // Plays only this one section, without a graph, so no question is put to the learner by a
        // conversation node.
        _steps.StartRoutine(AnimationManager.Instance!.PlaySection(script.GetSectionUsingID("question2")!));
    }

    protected override void BuildParts(World world)
    {
        string folder = ContentFolder.PathOf($"units/{Unit}");
        var packs = world.Services.Get<ContentPacks>();
        // Must come before the record is read, because the reference names the mounted pack.
        packs.Mount(Unit, folder);
        _conversation = (Conversation)packs.Assets.Records.Get(new AssetReference(Unit, "conversation.json"), typeof(Conversation));
        // The unit brings its own terms, and they are loaded here because no unit is started in
        // this scene.
        Localisation.LoadLocalisationFromScenario(TermSource.Load(Path.Combine(folder, "terms")));
        Keys.CaptionsEnabled.Set(true);
        Keys.CaptionsPrefix.Set(true);
        Keys.CaptionsBackground.Set(true);
        _room = Guests.Enter("meeting_room");
        // Hangs on the learner's seat, so the position and angles set below are relative to that
        // seat.
        var eyes = new SceneObject("Eyes", _room.GetChild("UserSeat")) { Tag = Camera.MainTag };
        eyes.Add<Camera>().FieldOfView = 58;
        // Kept because SeatCR makes everybody look at it.
        _eyes = eyes.Transform;
        (_eyes.LocalPosition, _eyes.LocalEulerAngles) = (new Vector3(0, 1.22f, 0.1f), new Vector3(10, 0, 0));
        // Must come before the routine starts: it creates the sequencer that runs it and the
        // AvatarManager that it uses.
        AddManagers();
        _steps.StartRoutine(SeatCR());
    }

    /// <summary>As they are on the page of settings.</summary>
    private static void AddSettings(Component screen)
    {
        var strip = screen.AddRow(Space.Small).Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY);
        strip.Padding = new Edges(Space.Small, Metrics.StripPadding);
        strip.Object.Add<Background>().Surface = Surface.Strip;
        strip.AddText("Captions");
        strip.AddChild<CaptionsToggle>();
        strip.AddChild<CaptionsFontSizeController>();
    }

    private void AddManagers()
    {
        var managers = new SceneObject("Managers");
        managers.Add<AvatarManager>();
        managers.Add<AnimationManager>();
        new SceneObject(CaptionsTarget.DEFAULT_CAPTIONS_ID).Add<CaptionsTarget>();
        var screen = new SceneObject("Screen").Add<Canvas>();
        AddSettings(screen);
        // The sequencer goes below this stage, apart from the strip of settings, which sits on the
        // canvas itself.
        var stage = screen.AddChild<DialogStage>().Fill();
        var steps = new SceneObject("Steps", stage.Object);
        steps.Add<Box>().Fill();
        _steps = steps.Add<StepSequencer>();
    }

    private IEnumerator SeatCR()
    {
        foreach (var (name, seat) in _panel)
        {
            // Each model is loaded before LoadAvatar asks for it. People therefore appear one
            // after another, and IsReady turns true with the third.
            yield return AddressablesManager.Current.LoadAvatarAsync(name.ToLowerInvariant());
            var person = AvatarManager.Instance!.LoadAvatar(name, name.ToLowerInvariant())!;
            person.PlaceInSeat(_room.GetChild(seat).Get<AvatarSeat>());
            person.SetToIdleAnimation();
            person.LookAt(_eyes);
        }
    }

    /// <summary>
    /// Builds a new graph for each call and replaces whatever was playing, so the conversation
    /// begins from the start each time.
    /// </summary>
    private void Ask()
    {
        var graph = new MVNodeGraph("Interview");
        var talk = graph.Add("conversation", new ConversationNode { Conversation = _conversation });
        graph.Connect(graph.Add("start", new StartNode()), "exit", talk, "enter");
        _steps.AbortCurrentSequence();
        _steps.ClearStackAndPlay(graph, "");
    }
}

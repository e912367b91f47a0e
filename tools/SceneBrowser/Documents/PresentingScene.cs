/*
 * Lets a developer give a talk with slides before an audience and watch a recorded one. BuildParts
 * starts the unit in the background, and OnceItPlays wraps every step so that it does nothing
 * until a scenario is there. Present sets up a recording sequence directly, commands begin and
 * finish it, and Play shows the stored talk through a playback node.
 */
using Mirevo.Activities.Answers;
using Mirevo.Core.Commands;
using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.Sessions;
using Mirevo.SceneStaging.Slides;
using Mirevo.Selection;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;

namespace Mirevo.SceneBrowser.Documents;

public sealed class PresentingScene : ApplicationScene
{
    private const string Unit = "full-hall";

    /// <summary>
    /// Names a record inside the unit's pack, so it can be read only once the unit has been
    /// mounted.
    /// </summary>
    private static readonly AssetReference _talk = new(Unit, "idea.json");

    public override string Name => "presenting";

    public override string About => "Slides and notes in front of an audience, and the talk as it was seen.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Present", OnceItPlays(Present)),
        new("Begin", OnceItPlays(static () => CommandsCentre.InvokeCommand(Command.RecordingStart))),
        new("Next", OnceItPlays(static () => SlidesManager.Instance?.ChangePageIndex(1))),
        new("Larger", OnceItPlays(static () => SlidesManager.Instance?.ChangeLaptopScreenSize())),
        new("Finish", OnceItPlays(static () => CommandsCentre.InvokeCommand(Command.RecordingStop))),
        new("In the unit", OnceItPlays(static () => CheckpointMenu.PlayFrom(ScenarioManager.Instance!.CurrentScenario!.FindCheckpoint("idea")!))),
        new("Watch", OnceItPlays(static () => Play(new PlaybackNode { RecordingData = Talk }))),
        new("Watch all the same", OnceItPlays(static () => World.Current.Scenes.Find<PlaybackSequence>()?.NoVoiceRecordedPopup.ButtonClicked(1))),
    ];

    /// <summary>
    /// Looked up at each use and not kept in a field, so nothing is read before a step needs it.
    /// </summary>
    private static RecordingData Talk =>
        (RecordingData)World.Current.Services.Get<ContentPacks>().Assets.Records.Get(_talk, typeof(RecordingData));

    /// <summary>The unit takes a moment to load.</summary>
    private static Action OnceItPlays(Action step) => () =>
    {
        // Checked when the step is pressed, not when the list of steps is made. A press that comes
        // too early is dropped and not made up for later.
        if (ScenarioManager.Instance?.CurrentScenario is not null)
            step();
    };

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        Start(world).Forget("Playing");
    }

    private static async Task Start(World world)
    {
        // The order counts: the profile manager is used without a null check right after this, and
        // the avatar is chosen before the unit plays.
        await UnitsScene.Start(world);
        UserProfileManager.Instance!.UserProfile.CurrentAvatar = "ines";
        await PlayScene.Play(world, Unit);
    }

    /// <summary>Without the question for a microphone, which not every computer has.</summary>
    private static void Present()
    {
        // The sequence that runs must stop first, since the recording is created below the same
        // sequencer and is not part of a graph.
        StepSequencer.Instance!.AbortCurrentSequence();
        // The template makes a new object each time. Its data, take and slides are set straight
        // afterwards, before "Begin" sends the command to record.
        var talk = new RecordingTemplate().Instantiate(StepSequencer.Instance.Object).Get<RecordingSequence>();
        (talk.RecordingData, talk.TakeID, talk.Slides) = (Talk, Talk.ID, Document.Find("one-summer"));
    }

    private static void Play(StepNode node)
    {
        var graph = new MVNodeGraph("Talk");
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("talk", node), "enter");
        // Ends the present sequence but keeps the stack, so the talk is played on top of the unit.
        StepSequencer.Instance!.AbortCurrentSequence();
        StepSequencer.Instance.PushStackAndPlay(graph);
    }
}

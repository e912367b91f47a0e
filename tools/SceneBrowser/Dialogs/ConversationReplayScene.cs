/*
 * Records a short conversation as if it had just been held, then replays it. BuildParts sets up
 * the rig, room, managers and sequencer and starts SeatCR, which loads and seats both people,
 * moves the learner's view into their avatar, sets IsReady and calls Begin. Begin clears the
 * sequencer, records the talk and pushes a replay graph on top of a waiting one. The other steps
 * press the buttons of that replay.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Recording;
using Mirevo.Dialogs.Replay;
using Mirevo.Engine;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Hosting;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Dialogs;

public sealed class ConversationReplayScene : ApplicationScene
{
    /// <summary>
    /// These names link the parts: the avatars are loaded under them, and the recorded turns name
    /// their speaker by them.
    /// </summary>
    private const string Partner = "Anna";
    private const string Learner = "User";

    /// <summary>
    /// The position decides the sound file: the first entry uses speech/talk_1.ogg and the fifth
    /// speech/talk_5.ogg. A line that is added or moved needs its file numbered to match.
    /// </summary>
    private static readonly (string Speaker, string Text)[] _talk =
    [
        (Partner, "Last winter, line 4 stood still. Two hours, snow, forty people. What do you tell them?"),
        (Learner, "I don’t know anything yet. I’ll be back in ten minutes."),
        (Partner, "Ten minutes. I drove that bus. I wish I had said that."),
        (Learner, "Our heating failed once, at the hotel. I made tea for everybody."),
        (Partner, "Tea. I like that. And what do you tell them?"),
    ];

    private SceneObject _room = null!;
    private StepSequencer _steps = null!;

    public override string Name => "conversation-replay";

    public override string About => "A recorded conversation of five turns, which the learner sees from the other seat.";

    /// <summary>Everybody has come.</summary>
    public bool IsReady { get; private set; }

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Begin anew", Begin),
        new("Watch", () => Press("Watch")),
        new("Next turn", () => Press("replay/next")),
        new("Another view", () => Press("replay/changeView")),
        new("Close", () => Press("replay/close")),
    ];

    protected override void BuildParts(World world)
    {
        Keys.CaptionsEnabled.Set(true);
        Keys.CaptionsPrefix.Set(true);
        Keys.CaptionsBackground.Set(true);
        new SceneObject("Learner").Add<PlayerRigManager>();
        // Active is used without a null check, so a fade must exist by now. Keep this after the
        // rig has been added.
        ScreenFade.Active!.Amount = 0;
        _room = Guests.Enter("meeting_room");
        var managers = new SceneObject("Managers");
        managers.Add<NoVR_Input>();
        managers.Add<UserProfileManager>();
        managers.Add<AvatarManager>();
        managers.Add<AnimationManager>();
        managers.Add<DialogRecordingManager>();
        new SceneObject(CaptionsTarget.DEFAULT_CAPTIONS_ID).Add<CaptionsTarget>();
        // The sequencer's object hangs below the dialog stage on the canvas. Press searches the
        // children of this object for buttons.
        var steps = new SceneObject("Steps", new SceneObject("Screen").Add<Canvas>().AddChild<DialogStage>().Fill().Object);
        steps.Add<Box>().Fill();
        _steps = steps.Add<StepSequencer>();
        // Loading takes several frames, so it runs as a routine, and the scene counts as built
        // before anybody sits.
        _steps.StartRoutine(SeatCR());
    }

    /// <summary>As if they had just talked.</summary>
    private static void Record()
    {
        var recording = DialogRecordingManager.Instance!;
        // Starts a session anew each time, so "Begin anew" records all five turns again.
        recording.InitializeSession("scene");
        for (int i = 0; i < _talk.Length; i++)
        {
            var (speaker, text) = _talk[i];
            var voice = AudioFile.Load(ContentFolder.PathOf($"speech/talk_{i + 1}.ogg"));
            // The two sides are recorded differently: the learner's turn takes a transcript and a
            // clip, while the partner's takes a clip and a speech part with the animation and the
            // direction of the look.
            if (speaker == Learner)
            {
                var answer = recording.StartUserTurn()!;
                answer.SetUserTranscript(text);
                answer.SetAudioClip(voice);
            }
            else
            {
                var reply = recording.StartCharacterTurn(speaker)!;
                reply.SetAudioClip(voice);
                reply.SetSpeechPartData(new SpeechPart
                {
                    Id = $"talk_{i + 1}",
                    Character = speaker,
                    Transcript = text,
                    Animations = [new AvatarDirection { Subject = speaker, Animation = "talk", LookAt = "user" }],
                });
            }
            // Closes the turn before the next pass of the loop starts another.
            recording.StopTurn();
        }
    }

    private IEnumerator SeatCR()
    {
        // Both models must be loaded before Seat, which uses the result of LoadAvatar without a
        // null check.
        yield return AddressablesManager.Current.LoadAvatarAsync("anna");
        yield return AddressablesManager.Current.LoadAvatarAsync("ines", user: true);
        var partner = Seat(Partner, "anna", "Seat2");
        var learner = Seat(Learner, "ines", "UserSeat");
        partner.LookAt(learner);
        // Needs the learner's avatar in its seat, since the view is taken from there.
        PlayerRigManager.Instance!.ActiveRig.SwitchToAvatarsPoV(learner, PlayerRig.PoVMode.Embodied);
        // Must be set before Begin, which returns at once while it is false.
        IsReady = true;
        Begin();
    }

    private Avatar Seat(string name, string model, string seat)
    {
        var person = AvatarManager.Instance!.LoadAvatar(name, model)!;
        person.PlaceInSeat(_room.GetChild(seat).Get<AvatarSeat>());
        person.SetToIdleAnimation();
        return person;
    }

    /// <summary>
    /// Runs once at the end of SeatCR and again for each "Begin anew". The order matters: stop what
    /// plays, clear the stack with the menu graph, record, and only then push the replay.
    /// </summary>
    private void Begin()
    {
        // The step can be pressed while the avatars still load, and then does nothing.
        if (!IsReady)
            return;
        _steps.AbortCurrentSequence();
        var menu = new MVNodeGraph("Menu");
        // A pause of float.MaxValue practically never ends, so the menu graph stays on the stack
        // beneath the replay.
        menu.Connect(menu.Add("start", new StartNode()), "exit", menu.Add("wait", new PauseNode { Duration = float.MaxValue }));
        _steps.ClearStackAndPlay(menu, "");
        Record(); // Recordings live as long as their unit, which the next graph stands for.
        var graph = new MVNodeGraph("Replay");
        var replay = graph.Add("replay", new DialogPlaybackNode());
        graph.Connect(graph.Add("start", new StartNode()), "exit", replay, "enter");
        // Leads the node back into itself, so asking for a repeat plays the conversation again
        // without leaving the graph.
        graph.Connect(replay, DialogPlaybackSequence.RepeatOut, replay, "repeat");
        // After the replay is closed, the graph waits here instead of running out.
        graph.Connect(replay, "exit", graph.Add("over", new PauseNode { Duration = float.MaxValue }));
        _steps.PushStackAndPlay(graph);
    }

    /// <summary>
    /// Takes a term such as "replay/next" or a visible word such as "Watch". The first match is
    /// submitted, and without a match nothing happens.
    /// </summary>
    private void Press(string name) => _steps.Object.FindAllInChildren<Button>()
        .Find(button => button.Term == name || button.Word == name)?.OnSubmit();
}

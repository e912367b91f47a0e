/*
 * Tests what a staging does to room, people, view, sound and menus, and what is left when it is
 * repeated, broken off or fails. Most tests play a staging on a stage with a running unit and then
 * read the managers' state. Where the moment matters, they only begin the step and run the app for
 * a time or until a condition holds. Darkness, room volume and permission to pause are shared by
 * the whole app, so several tests check that these are given back.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.Core.Errors;
using Mirevo.Dialogs;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Packs;
using Mirevo.People;
using Mirevo.SceneStaging;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.Voice.Sounds;
using Mirevo.Voice.Surroundings;
using Newtonsoft.Json.Linq;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class StagingTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>Out of somebody's place, the learner sees the others and themselves.</summary>
    [Fact]
    public void NobodyIsSeenFromWithinOrWithoutTheirHead()
    {
        // The learner needs a body here, since the test is about whether its head shows.
        _stage.Embody("ines");
        // Grace takes Seat2, so the view from that seat looks out of her head. She must be hidden
        // and the learner's own head shown; from the table it is the other way round.
        _stage.Play(Stage.Meeting("Grace", "Walter") with { Seats = ["Seat2", "Seat1"] });
        foreach (var (view, isOther) in new[] { ("fromSeat2", true), ("table", false) })
        {
            _stage.Play(new CameraDirectionNode { CameraInstruction = new() { CameraDirectionID = view } });
            Assert.Equal(
                (isOther, false, isOther),
                (Stage.People.GetAvatar("Grace")!.IsHidden, Stage.People.GetAvatar("Walter")!.IsHidden, Stage.People.UserAvatar!.ShowsHead));
            Assert.Equal(!isOther, Stage.People.UserAvatar.HeadOnlyIK); // Seen from elsewhere, it does not turn with the view.
        }
    }

    /// <summary>A mirror has to show it.</summary>
    [Fact]
    public void WhoeverChoosesABodyInTheMiddleOfAUnitCanBeSeenInIt()
    {
        // The body comes after the staging here, so no later staging can make it visible.
        _stage.Play(Stage.Meeting("Grace"));
        _stage.Embody("ines");
        Assert.False(Stage.People.UserAvatar!.IsHidden);
    }

    [Fact]
    public void WithAHeadsetTheViewIsDarkWhileTheLearnerBecomesSomebodyElse()
    {
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        AppSettings.Features.VR = true;
        // Kept as functions so that the second change only starts once the first is complete. Each
        // has to reach full darkness on its own and be back in the light when its task ends.
        foreach (var change in new Func<Task<bool>>[]
        {
            static () => Stage.People.ChangeUserOutfit("business_suit", persistAsDefault: false),
            static () => Stage.People.ChangeUserAvatar("kofi"),
        })
        {
            var task = change();
            _stage.App.RunUntil(static () => ScreenFade.Active!.Amount == 1);
            _stage.App.RunUntil(() => task.IsCompleted);
            Assert.Equal(0, ScreenFade.Active!.Amount);
        }
    }

    [Fact]
    public void EverybodyGetsTheirSeatAndDoesWhatTheyAreTold()
    {
        // The subject and the last seat are in lower case on purpose: both must still find Grace
        // and SeatDoor. Walter's empty wish gets him the next free seat, Seat2.
        var nod = new AvatarDirection { Subject = "grace", Animation = "listen", LookAt = "user", Stance = Stances.Neutral };
        _stage.Play(Stage.Meeting("Grace", "Walter", "Lena") with { Seats = ["Seat1", "", "seatdoor"], StartAvatarDirection = [nod] });

        Assert.Equal(["Seat1", "Seat2", "SeatDoor"], SeatsOf("Grace", "Walter", "Lena"));
        Assert.Contains("listen", Stage.People.GetAvatar("Grace")!.AnimationPlayer!.Current!.Clip.Name);
        // SeatDoor is a place to stand, so whoever gets it must not sit.
        Assert.True(Stage.People.GetAvatar("Lena")!.IsStanding);
        Assert.Equal(0, ScreenFade.Active!.Amount);
    }

    [Fact]
    public void WhoeverIsOnlyDressedByAStagingIsStillThere()
    {
        // Details belong to characters by position. The first is empty and the second holds only
        // an outfit, and neither may cost Grace or Walter their avatar or seat.
        _stage.Play(Stage.Meeting("Grace", "Walter") with { CharacterInfo = [new(), new() { OutfitID = "business_suit" }] });
        Assert.Equal(["Seat1", "Seat2"], SeatsOf("Grace", "Walter"));
    }

    [Fact]
    public void SomebodyWhoIsNotThereSpeaksThroughATelephoneAtWhichPeopleLook()
    {
        // The path gives the prop the name Anna, under which it is found as a prop and speaks as a
        // character. Grace looks at the place its sound comes from.
        var call = new Prop { Prefab = "rooms:props/telephone.glb", Path = "Anna", Location = "TableMiddle" };
        var look = new AvatarDirection { Subject = "Grace", LookAt = "telephone" };
        _stage.Play(Stage.Meeting("Grace") with { Props = [call], StartAvatarDirection = [look] });

        var voice = Stage.Rooms.FindLoadedProp("Anna")!.FindInChildren<AudioSource>()!;
        Assert.Equal(voice.Transform, Stage.People.GetAvatar("Grace")!.EyesAndHead!.LookAtTarget);
        // Both settings come before the line starts, as the wait below looks for the speaker's
        // name.
        Keys.CaptionsEnabled.Set(true);
        Keys.CaptionsPrefix.Set(true);
        var line = new SpeechPart { Id = "hello", Character = "Anna", Captions = [new Caption("Hello?", 0)] };
        Stage.Rooms.StartRoutine(AnimationManager.Instance!.PlaySection(new ScriptSection { ID = "call", Parts = [line] }));
        _stage.App.RunUntil(() => _stage.App.Find("Anna") is not null);
        // The same meeting without props has to take the telephone away again.
        _stage.Play(Stage.Meeting("Grace"));
        Assert.Null(Stage.Rooms.FindLoadedProp("Anna"));
    }

    [Theory]
    [InlineData("meeting_room")]
    [InlineData("auditorium")]
    public void RoomsMakeNoisesForWhoeverPractisesWithDistractions(string id)
    {
        var room = Stage.Meeting() with { Scene = new AssetReference("rooms", $"{id}.glb") };
        _stage.Play(room);
        // The names of the sources must equal the keys in the environment bank, in the same order.
        var noises = Stage.Rooms.FindInRoom<AudioDistractionsManager>().Single().DistractionSources;
        Assert.Equal(EnvironmentBank.Current.EnvironmentInfos.Find(entry => entry.ID == id)!.Distractions.Keys, noises.Select(static noise => noise.Object.Name));
        var door = noises.Single(static noise => noise.Object.Name == "doorShuts").Object;
        // A noise has to come from the thing that makes it: the source sits within 0.01 of the
        // centre of its parent's mesh, which need not be the parent's own position.
        Assert.InRange(Vector3.Distance(door.Transform.Position, door.Parent!.Get<MeshRenderer>().Bounds.Centre), 0, 0.01f);
        // Without the setting there must be silence, so the test listens for 16 seconds before it
        // turns distractions on.
        _stage.App.Run(16);
        Assert.DoesNotContain(noises, static noise => noise.IsPlaying);

        // Turned on before the next staging, which adds Grace so that it differs from the one in
        // place. The sources found above are still the ones checked, so the room has to stay
        // loaded.
        CustomisationsStorage.Current.Use(new JObject { ["audioDistractions"] = true });
        _stage.Play(room with { CharacterEntries = ["Grace"] });
        _stage.App.RunUntil(() => noises.Any(static noise => noise.IsPlaying));
    }

    [Fact]
    public void WhatIsThereAlreadyIsNotStagedAgainUnlessTheLearnerComesFromElsewhere()
    {
        _stage.Play(Stage.Meeting("Grace"));
        // Differs from the scene in place only by a direction for Grace, which is not enough to
        // stage it again.
        var next = Stage.Meeting("Grace") with { StartAvatarDirection = [new() { Subject = "Grace", LookAt = "ahead" }] };
        var step = new StagingNode { Staging = next };

        Stage.Begin(step);
        Assert.NotEqual(step, StepSequencer.Instance!.CurrentStep);
        // Coming from a checkpoint, the same step has to be carried out and is therefore still
        // current right after it begins.
        Stage.Rooms.FromCheckpoint = true;
        Stage.Begin(step);
        Assert.Equal(step, StepSequencer.Instance.CurrentStep);
    }

    [Theory]
    [InlineData(0.2)] // While it gets dark.
    [InlineData(1.2)] // In the dark.
    [InlineData(3.5)] // While people take their seats.
    public void WhoeverLeavesInTheMiddleFindsLightSoundAndMenus(double seconds)
    {
        // Half the volume is 20 times the logarithm of 0.5, or about -6.02 decibels. That is the
        // level the room must return to.
        Mixer.SetConfigVolumeForGroup(Mixer.Group.Environmental, 50);
        Stage.Begin(new StagingNode { Staging = Stage.Meeting("Grace") });
        _stage.App.Run(seconds);
        // Breaks the staging off at whichever stage it has reached. The step begun next does
        // nothing for the light, so the clean-up has to come from the abort.
        StepSequencer.Instance!.AbortCurrentSequence();
        Stage.Begin(new WaitingStep());
        _stage.App.Run(1);

        Assert.Equal(0, ScreenFade.Active!.Amount);
        Assert.Equal(-6.02f, RoomVolume(), 0.01f);
        Assert.True(AppSettings.HardPauseAllowed && AppSettings.SoftPauseAllowed);
    }

    [Fact]
    public void TheRoomSoundsAsLoudAsTheLearnerHasSetIt()
    {
        Mixer.SetConfigVolumeForGroup(Mixer.Group.Environmental, 50);
        Stage.Begin(new StagingNode { Staging = Stage.Meeting("Grace") });
        // Waits for the silence first, or the last check could pass on the volume from before the
        // staging. The level must be back by the time the staging counts as current.
        _stage.App.RunUntil(() => RoomVolume() < -79);
        _stage.App.RunUntil(static () => Stage.Rooms.CurrentStaging is not null);
        Assert.Equal(-6.02f, RoomVolume(), 0.01f);
    }

    [Fact]
    public void ARoomThatCannotBeLoadedOffersTheWayOut()
    {
        // The room is missing from the pack, so loading fails some frames later and the test waits
        // for the error.
        Stage.Begin(new StagingNode { Staging = Stage.Meeting("Grace") with { Scene = new AssetReference("rooms", "ballroom.glb") } });
        _stage.App.RunUntil(() => _stage.App.Errors.Count > 0);
        Assert.Contains(ErrorConsts.DYNAMIC_CONTENT_CONFIG_MISSING, _stage.App.Errors[0].Message);
    }

    [Fact]
    public void ACustomisationWithoutPeopleOffersTheWayOut()
    {
        // No customisation has been stored. This is noticed as the step begins, so the error is
        // there without a frame being run.
        Stage.Begin(new DynamicStagingNode());
        Assert.Contains(ErrorConsts.DYNAMIC_CONTENT_CONFIG_MISSING, _stage.App.Errors[0].Message);
    }

    [Fact]
    public void OnTheWayToACourseNeitherPeopleNorRoomStay()
    {
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        ApplicationExtensions.StopUnitPlay();
        _stage.App.Run(2);

        // People of the unit are unloaded, while the learner's body is kept but switched off. Only
        // the main scene stays loaded, with the holding environment in place of the room.
        Assert.False(Stage.People.IsAvatarLoaded("Grace"));
        Assert.False(Stage.People.UserAvatar!.Object.ActiveSelf);
        Assert.Equal(["Main"], _stage.App.World.Scenes.Loaded.Select(static scene => scene.Name));
        Assert.True(Stage.Rooms.HoldingEnvironment.ActiveSelf);
        Assert.Equal(0, ScreenFade.Active!.Amount);
    }

    [Fact]
    public void LearnersLookAroundInTheRoomOfAUnitOnly()
    {
        _stage.Play(Stage.Meeting("Grace"));
        // The control mode is tied to the unit: dragging is allowed while it plays and has to end
        // when it stops.
        Assert.Equal(CameraControlMode.Drag, Stage.Rig.CameraController!.GetLookAtControl());
        ApplicationExtensions.StopUnitPlay();
        _stage.App.Run(2);
        Assert.Equal(CameraControlMode.None, Stage.Rig.CameraController!.GetLookAtControl());
    }

    /// <summary>
    /// Gives null for somebody who is there without a seat. Somebody who is not loaded makes the
    /// test fail with an exception.
    /// </summary>
    private static string?[] SeatsOf(params string[] people) =>
        [.. people.Select(static name => Stage.People.GetAvatar(name)!.CurrentSeat?.Object.Name)];

    /// <summary>
    /// Reads the level in decibels from the mixer. Should the value be missing, the 0 given instead
    /// passes none of the checks that use it.
    /// </summary>
    private float RoomVolume() => AudioSystem.Of(_stage.App.World).Mixer.TryGetVolume("Environmental", out float volume) ? volume : 0;
}

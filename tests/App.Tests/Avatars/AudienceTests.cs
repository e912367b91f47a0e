/*
 * Checks the audience of a hall: who sits where, how they react, look, speak, clap and raise their
 * hands. Fill loads the wanted people and then plays a staging with Grace in the auditorium, which
 * seats the audience; tests then act on it through commands, events or steps and run the app until
 * the effect can be seen. Audience and the other static shortcuts read the current stage, so they
 * are useful only after Fill or a played staging.
 */
using Mirevo.App.Tests.SceneStaging;
using Mirevo.Avatars;
using Mirevo.Avatars.Audience;
using Mirevo.Core.Errors;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Packs;
using Mirevo.People;
using Mirevo.Roleplay;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Units;

namespace Mirevo.App.Tests.Avatars;

public sealed class AudienceTests : IDisposable
{
    private static readonly string[] _people = ["clara", "otto", "nadia"];

    private readonly Stage _stage = new();

    private static LODAvatarSetup Audience => Stage.People.CurrentLODAvatarSetup!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void ThreePeopleFillAnyNumberOfSeatsInAnOrderThatRepeats()
    {
        Fill(new LODAvatarSystemSetupData { MaxNumberOfAvatars = 7, NearestObjectToBeSeatTo = "Grace", FreeSeats = ["Seat4"] });
        string[] ids = [.. Audience.GetAllLoadedAvatars().Select(IdOf)];

        Assert.Equal(3, ids.Distinct().Count());
        // With three people the seats repeat a, b, c, a, b, c, a, which the seventh seat confirms.
        Assert.Equal(ids[..3], ids[3..6]);
        Assert.Equal(ids[0], ids[6]);
        Assert.False(Stage.Rooms.GetSeat("Seat4")!.Occupied);
        float[] distances = [.. Audience.GetAllLoadedAvatars().Select(static one => Vector3.Distance(one.Transform.Position, Stage.People.GetAvatar("Grace")!.Transform.Position))];
        // The avatars are listed in the order they were seated, so rising distances show that
        // seats near Grace are filled first.
        Assert.Equal(distances.Order(), distances);
    }

    [Fact]
    public void InAFullHallNobodySitsBesideTheirLikeOrTheLearnersOwn()
    {
        _stage.Embody("ines");
        // Ten people are loaded, but the learner is embodied as one of them, so nine are left for
        // the seats.
        Fill(new LODAvatarSystemSetupData(), [.. AvatarBank.Current.Audience.Take(9).Select(static info => info.ID), "ines"]);
        var people = Audience.GetAllLoadedAvatars();
        Assert.Equal(9, people.Select(IdOf).Distinct().Count());
        Assert.DoesNotContain("ines", people.Select(IdOf));
        // The same person may appear again, but not within 1.2 units of their double.
        foreach (var one in people)
            Assert.DoesNotContain(people, other => other != one && IdOf(other) == IdOf(one) && Vector3.Distance(other.Transform.Position, one.Transform.Position) < 1.2f);
    }

    [Fact]
    public void SomebodyWhoAlwaysHasTheSameSeatDoesNotBreakTheOrder()
    {
        Fill(new LODAvatarSystemSetupData { MaxNumberOfAvatars = 1 });
        // The hall was filled only to load the people and bring in Grace. It is emptied so that
        // the five chairs below are the only seats in play.
        Audience.UnloadAllAvatars();
        AvatarSeat[] seats = [.. Enumerable.Range(0, 5).Select(static i => MakeSeat(i, pinned: i == 2 ? "Otto" : null))];
        var audience = new SceneObject("Small audience").Add(new LODAvatarSetup { Seats = seats });
        audience.FillSeats(new LODAvatarSystemSetupData { NearestObjectToBeSeatTo = "Grace" });

        string[] ids = [.. audience.GetAllLoadedAvatars().Select(IdOf)];
        Assert.Equal("otto", ids[2]);
        // The pinned seat uses up no turn: the others run a, b, (otto), c, a. Seats 0, 1 and 3
        // therefore hold three different people and seat 4 repeats seat 0. "Otto" and "otto" must
        // match despite their case.
        Assert.Equal(3, new[] { ids[0], ids[1], ids[3] }.Distinct().Count());
        Assert.Equal(ids[0], ids[4]);
    }

    [Theory]
    [InlineData(0.25f, 2)]
    [InlineData(1, 9)] // All but the one who is busy.
    [InlineData(0, 0)]
    public void OnlyAShareOfThoseWhoSitIdleReacts(float coverage, int most)
    {
        Fill(new LODAvatarSystemSetupData { MaxNumberOfAvatars = 10 });
        var busy = Audience.GetAllLoadedAvatars()[0];
        busy.Animate("bored", Stances.Unengaged);
        EventsManager.Broadcast(new UserPerformanceEvent(Stances.Engaged, coverage));

        int reacting = Audience.GetAllLoadedAvatars().Count(static one => one.CurrentStance == Stances.Engaged);
        // Nine of ten are idle. A quarter of them is 2.25, so 1 or 2 may react, full coverage must
        // reach all 9, and a coverage of 0 nobody.
        Assert.InRange(reacting, coverage == 1 ? most : Math.Max(0, most - 1), most);
        Assert.Equal(Stances.Unengaged, busy.CurrentStance);
        _stage.App.Run(15);
        Assert.All(Audience.GetAllLoadedAvatars(), static one => Assert.Equal(Stances.Neutral, one.CurrentStance));
    }

    [Fact]
    public void EverybodyFollowsTheOneWhoSpeaksAndTurnsBackToTheLearner()
    {
        Fill(new LODAvatarSystemSetupData { MaxNumberOfAvatars = 6 });
        var (speaker, listener) = (Audience.GetAllLoadedAvatars()[0], Audience.GetAllLoadedAvatars()[3]);
        var learner = PlayerRigManager.Instance!.ActiveRig.EyeTransform;
        ScriptTarget.Find("Audience")!.SetCommand("cue_followconversation_now");
        // The clip is silent: listeners turn because the source is playing, not because of what is
        // heard.
        speaker.AudioSource!.Clip = new AudioClip("question", new float[2 * AudioSystem.Rate], 1, AudioSystem.Rate);
        speaker.AudioSource.Play();
        _stage.App.Run(1.5);
        Assert.Equal(learner.Position, speaker.LookAtTarget!.Position);
        Assert.Equal(speaker.GetHeadTransform(), listener.LookAtTarget);

        _stage.App.RunUntil(() => !speaker.AudioSource.IsPlaying);
        // When the question ends they still look at the speaker and turn back within the next half
        // second, so a short gap does not swing all heads round.
        Assert.Equal(speaker.GetHeadTransform(), listener.LookAtTarget);
        _stage.App.Run(0.5);
        Assert.Equal(learner, listener.LookAtTarget);
    }

    [Fact]
    public void WhileTheHallMurmursNeighboursTalkAndNobodyTurnsToThem()
    {
        Fill(new LODAvatarSystemSetupData { LookAtTarget = "user" });
        var people = Audience.GetAllLoadedAvatars();
        // Kept from before the murmur, to check at the end that each voice is back in its own
        // group.
        var voice = people[0].AudioSource!.Group;
        ScriptTarget.Find("Audience")!.SetCommand("cue_followconversation");
        ScriptTarget.Find("Murmur")!.SetCommand("play");
        _stage.App.Run(5);
        var talking = people.Where(static one => one.IsChatting).ToList();
        // Between a quarter and half of the people talk, and the next check wants them in pairs
        // who face each other.
        Assert.InRange(talking.Count, people.Count / 4, people.Count / 2);
        Assert.All(talking, one => Assert.Contains(talking, other => one.LookAtTarget == other.GetHeadTransform() && other.LookAtTarget == one.GetHeadTransform()));
        var learner = PlayerRigManager.Instance!.ActiveRig.EyeTransform;
        // Following the conversation is switched on, yet murmuring neighbours must not draw the
        // looks of the rest.
        Assert.All(people.Except(talking), one => Assert.Equal(learner, one.LookAtTarget));
        _stage.App.RunUntil(() => talking.Exists(static one => JawOf(one) > 10), "somebody moves their lips");

        _stage.Play(Hall(new LODAvatarSystemSetupData { LookAtTarget = "user" }, "Grace", "Walter"));
        _stage.App.Run(5);
        Assert.Contains(people, static one => one.IsChatting); // Another audience is no quieter.

        ScriptTarget.Find("Murmur")!.SetCommand("stop");
        _stage.App.Run(2);
        Assert.All(people, one => Assert.Equal((false, learner), (one.AudioSource!.IsPlaying, one.LookAtTarget)));
        Assert.All(people, one => Assert.Equal(voice, one.AudioSource!.Group)); // Questions are as loud as voices are set.
    }

    [Theory]
    [InlineData("otto", false)]
    [InlineData("otto", true)] // Shown with a finer face.
    [InlineData("amina", true)] // Learners can be her: she has it from there.
    public void WhoeverSpeaksOpensTheMouthAndShutsItAgain(string person, bool near)
    {
        Fill(new LODAvatarSystemSetupData { MaxNumberOfAvatars = 1 }, person);
        var speaker = Audience.GetAllLoadedAvatars()[0];
        // Taken before the view moves closer, to compare with the face shown near and after
        // zooming out.
        var (light, actions) = (FaceOf(speaker), Audience.GetAvatarActionComponent()!);
        if (near)
        {
            var eyes = PlayerRigManager.Instance!.ActiveRig.EyeTransform;
            var before = eyes.Position;
            actions.ZoomInOnAvatarAsync(speaker, 0);
            _stage.App.RunUntil(() => eyes.Position != before);
            Assert.NotEqual(light, FaceOf(speaker)); // It is there before the view moves.
        }
        // Read only after zooming, because another renderer may have taken over. The jaw is looked
        // up by name, as its index can differ between faces.
        var face = FaceOf(speaker).Shapes;
        int jaw = face.IndexOf("jawOpen");
        float[] tone = [.. Enumerable.Range(0, AudioSystem.Rate).Select(static i => 0.4f * MathF.Sin(i * 0.03f))];
        speaker.AudioSource!.Clip = new AudioClip("tone", tone, 1, AudioSystem.Rate);
        speaker.AudioSource.Play();
        _stage.App.Run(0.5);
        Assert.InRange(face[jaw], 20, 80);
        // The tone lasts 1 s. At 2 s it has been over for a second, time enough for the jaw to
        // close.
        _stage.App.Run(1.5);
        Assert.Equal(0, face[jaw], 0.1f);
        actions.ZoomOutFromAvatarAsync(0);
        _stage.App.Run(0.1);
        Assert.Equal(light, FaceOf(speaker));
    }

    /// <summary>What somebody does who asks a question.</summary>
    [Theory]
    [InlineData("gesticulate1", "gesticulate2", "gesticulate4", "gesticulate6", "gesticulate9", "steepling")]
    public void WhoeverAsksTalksWithTheirHands(params string[] gestures)
    {
        Fill(new LODAvatarSystemSetupData { MaxNumberOfAvatars = 1 });
        var asker = Audience.GetAllLoadedAvatars()[0];
        foreach (string gesture in gestures)
        {
            asker.SetCommand(gesture);
            Assert.Contains("talk", asker.Object.Get<AnimationPlayer>().Current!.Clip.Name);
        }
    }

    [Fact]
    public void HandsAreUpBeforeSomebodyIsPickedAndUntilTheyAreLowered()
    {
        Fill(new LODAvatarSystemSetupData { MaxNumberOfAvatars = 5 });
        var round = new QuestionRound(Audience, 5);
        var raising = Audience.StartRoutine(round.RaiseHandsCR(0));
        _stage.App.RunUntil(() => raising.IsDone);
        AssertAreUp();
        // A long wait, to show that the usual change of pose does not take a raised hand down.
        _stage.App.Run(45); // By then everybody would sit in another way.
        AssertAreUp();

        static void AssertAreUp() =>
            Assert.All(Audience.GetAllLoadedAvatars(), static one => Assert.EndsWith("hand_hold", one.Object.Get<AnimationPlayer>().Current!.Clip.Name));
    }

    [Fact]
    public void ANewAudienceLeavesTheCastInTheirSeats()
    {
        Fill(new LODAvatarSystemSetupData());
        // The first audience is already seated when Walter is sent to Seat10. The new one must
        // leave his seat marked as taken and give it to nobody else.
        _stage.Play(Hall(new LODAvatarSystemSetupData(), "Grace", "Walter") with { Seats = ["Seat1", "Seat10"] });

        var seat = Stage.People.GetAvatar("Walter")!.CurrentSeat!;
        Assert.True(seat.Occupied);
        Assert.DoesNotContain(Audience.GetAllLoadedAvatars(), one => one.CurrentSeat == seat);
    }

    [Fact]
    public void TheHallClapsAndWithoutAnybodyToClapTheUnitGoesOn()
    {
        _stage.Play(Stage.Meeting("Grace"));
        _stage.Play(Clap()); // It would wait forever if the step did not go on.

        Fill(new LODAvatarSystemSetupData());
        _stage.Play(Clap());
        Assert.All(Audience.GetAllLoadedAvatars(), static one => Assert.Contains("clap", one.Object.Get<AnimationPlayer>().Current!.Clip.Name));
    }

    [Fact]
    public void AHallThatShouldStayEmptyIsReported()
    {
        Fill(new LODAvatarSystemSetupData { MaxNumberOfAvatars = 0 });
        // An empty hall does not stop the staging; it must appear as the first reported error.
        Assert.Contains(ErrorConsts.LOD_AVATARS_FAILED, _stage.App.Errors[0].Message);
    }

    private static PlayAudienceAnimationNode Clap() => new() { AnimationTag = "clap", RandomSpeed = true, MinSpeed = 0.8f, MaxSpeed = 1.2f };

    private static float JawOf(LODAvatar one)
    {
        var face = one.Object.Get<Mirevo.Avatars.Faces.Face>().FaceRenderer.Shapes;
        return face[face.IndexOf("jawOpen")];
    }

    /// <summary>
    /// Single fails on none and on several, so it also makes sure that the light and the finer face
    /// are not found together.
    /// </summary>
    private static SkinnedMeshRenderer FaceOf(LODAvatar one) =>
        one.Object.FindAllInChildren<SkinnedMeshRenderer>().Single(static mesh => mesh.Object.Name == "Face");

    /// <summary>
    /// Takes the part before the first underscore, so "otto_3" gives "otto". An ID with an
    /// underscore of its own would be cut short.
    /// </summary>
    private static string IdOf(LODAvatar one) => one.Object.Name.Split('_')[0];

    private static AvatarSeat MakeSeat(int number, string? pinned)
    {
        var seat = new SceneObject($"Chair{number}");
        // One unit apart along X, so a chair's distance from Grace equals its number and the order
        // of filling is known.
        seat.Transform.Position = Stage.People.GetAvatar("Grace")!.Transform.Position + number * Vector3.UnitX;
        return seat.Add(new AvatarSeat { LODAvatarSeat = true, LODAvatarID = pinned });
    }

    private static Staging Hall(LODAvatarSystemSetupData audience, params string[] characters) => Stage.Meeting(characters) with
    {
        Scene = new AssetReference("rooms", "auditorium.glb"),
        SpawnCrowdAvatars = true,
        UseDefaultLODSetup = false,
        LODAvatarSystemSetupData = audience,
    };

    /// <summary>
    /// Without names the three default people are used. Each is loaded completely, one after
    /// another, before the staging is played, so the audience has people to choose from when its
    /// seats are filled.
    /// </summary>
    private void Fill(LODAvatarSystemSetupData audience, params string[] people)
    {
        foreach (string id in people.Length > 0 ? people : _people)
        {
            var load = AddressablesManager.Current.LoadLODAvatarAsync(id);
            _stage.App.RunUntil(() => load.IsCompleted);
        }
        _stage.Play(Hall(audience, "Grace"));
    }
}

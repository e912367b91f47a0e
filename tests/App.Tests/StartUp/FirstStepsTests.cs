/*
 * Plays the opening steps of a headset experience (measuring the body, touching letters, looking
 * around, choosing to sit or stand) in a test app and checks how they react and when they let the
 * learner go on. The constructor sets up input, managers, the player's rig and a sequencer. A test
 * then plays a step, poses hands or head through the shared headset, and runs the app for some
 * seconds so that the step can respond. Play links the step to an end node that sets _isOver,
 * which tells a test that the step was left. Some tests play no step and check a single
 * calculation or object.
 */
using Mirevo.App.Tests.Voice;
using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using Mirevo.StartUp.Headset;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI;
using Mirevo.Voice.Sounds;
using SDL;

namespace Mirevo.App.Tests.StartUp;

/// <summary>What learners with a headset do before anything else.</summary>
public sealed class FirstStepsTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly PosedHeadset _headset = new();
    private readonly PlayerRig _rig;
    private readonly StepSequencer _sequencer;
    private readonly UserProfile _profile;
    /// <summary>
    /// Set by the end node that Play adds. Play does not reset it, so a test that plays several
    /// steps must do so itself.
    /// </summary>
    private bool _isOver;

    public FirstStepsTests()
    {
        // A static setting that outlives the test, so it is set again here; xUnit builds a new
        // instance for every test case, and one test changes it.
        AppSettings.Features.VR = true;
        _app.World.Services.Add(new InputState(_app.World)).Headset = _headset;
        var managers = new SceneObject("Managers");
        managers.Add<EngineXRInput>();
        managers.Add<GazeTracking>();
        managers.Add<AvatarManager>();
        managers.Add<UserProfileManager>().CreateAnonUserProfile();
        // Instance is read only after the manager has been added and has made its profile.
        _profile = UserProfileManager.Instance!.UserProfile;
        _rig = managers.Add(new PlayerRigManager { AutoRecenter = false, AllowBounds = false }).ActiveRig;
        // Tests rest on this height: 1.2 is the sitting height expected after measuring, and the
        // clock to be looked at hangs at the same level.
        _rig.Transform.Position = new Vector3(0, 1.2f, 0);
        var steps = new SceneObject("Steps", DialogStage.AddTo(new SceneObject("Screen"), order: 0).Object);
        steps.Add<Box>().Fill();
        _sequencer = steps.Add<StepSequencer>();
        // Starts with bent arms, a pose that does not count as a measurement, until a test reaches
        // further.
        Reach(apart: 0.5f, ahead: 0.2f);
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// The first row is the only pose that counts. Its hands are √(0.2² + 0.67082²) = 0.7 from the
    /// head, and the shoulders are 0.4 × 0.95 = 0.38. The other rows fall back to 0.35 and 1.6 and
    /// report a problem.
    /// </summary>
    [Theory]
    [InlineData(0.4f, 0.67082f, 0, 0.38f, 1.916f)]
    [InlineData(0.2f, 0.67082f, 0, 0.35f, 1.6f)] // Too near to each other.
    [InlineData(0.7f, 0.67082f, 0, 0.35f, 1.6f)]
    [InlineData(0.4f, 0.4f, 0, 0.35f, 1.6f)] // Bent arms.
    [InlineData(0.4f, 0.67082f, -0.41f, 0.35f, 1.6f)] // Too low.
    public void OnePoseTellsHowLargeSomebodyIs(float apart, float ahead, float up, float shoulders, float height)
    {
        var measures = BodyMeasures.Of(Vector3.Zero, new(-apart / 2, up, ahead), new(apart / 2, up, ahead), 1.1f, 0.95f);
        Assert.Equal(shoulders, measures.ShoulderDistance, 0.0005f);
        Assert.Equal(height, measures.Height, 0.0005f);
        // A height of 1.6 marks the fallback rows here, so a valid pose that gives exactly 1.6
        // could not be added as a row.
        Assert.Equal(height == 1.6f, measures.Problem is not null);
    }

    [Fact]
    public void LearnersMeasureThemselvesWithATrigger()
    {
        Play(new CalibrationTemplate { HeightScaleFudge = 1.1f });
        _app.Run(1);
        var ready = _app.Find(Localisation.GetText("dialog/calibration/ready"))!.Object.Get<Group>();
        Assert.Equal(0, ready.Opacity); // Nobody is asked for what would not count.
        PullTrigger();
        Assert.False(_profile.IsMeasured);

        // The same pose and the same factor of 1.1 as in the valid row above, hence 38 cm and
        // 1.916 again.
        Reach(apart: 0.4f, ahead: 0.67082f);
        _app.Run(0.5);
        Assert.NotNull(_app.Find("Shoulders 38 cm, arms 73 cm"));
        Assert.Equal(1, ready.Opacity);
        Assert.All(_app.World.Scenes.FindAll<MeasuringTape>(), static tape => Assert.Equal(1, tape.Opacity));
        PullTrigger();
        Assert.Equal((0.38f, 1.916f, 1.2f), (_profile.ShoulderWidth, MathF.Round(_profile.StandingEyeHeight, 3), _profile.SittingHeight));
        _app.Run(4);
        Assert.True(_isOver);
        // Inactive tapes are searched too, so hiding them would not be enough: they have to be
        // gone.
        Assert.Empty(_app.World.Scenes.FindAll<MeasuringTape>(inactive: true));
    }

    /// <summary>
    /// Without a headset, or with hand movement turned off, the step must end by itself within half
    /// a second and without any input.
    /// </summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void NobodyIsMeasuredWhoCouldNotFinishIt(bool hasHeadset, bool movesHands)
    {
        AppSettings.Features.VR = hasHeadset;
        Keys.HandMovement.Set(movesHands, Layer.Volatile);
        Play(new CalibrationTemplate());
        _app.Run(0.5);
        Assert.True(_isOver);
    }

    /// <summary>One arm, a cramped seat, an empty controller: there is a way on, but nobody is hurried.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoCannotReachOutSkipsItAfterAWhile(bool isMeasured)
    {
        // The flag only chooses the step to play. The profile stays unmeasured in both cases, as
        // skipping stores no measures.
        Play(isMeasured ? new CalibrationTemplate() : new LetterPressingTemplate());
        _app.Run(10);
        // No way out is offered after 10 seconds, but it must be there after 25.
        Assert.Null(_app.Find("Skip"));
        _app.Run(15);
        _app.Press("Skip");
        _app.Run(1);
        Assert.True(_isOver);
        Assert.False(_profile.IsMeasured);
    }

    [Theory]
    [InlineData(0.13f, 0)]
    [InlineData(0.456f, 1)]
    [InlineData(0.51f, 0.5f)]
    public void ATapeShowsWhatItIsMadeFor(float length, float opacity)
    {
        var tape = new SceneObject("Tape").Add<MeasuringTape>();
        tape.SetPoints(Vector3.Zero, new Vector3(length, 0, 0));
        _app.Run(0.1);
        Assert.Equal(opacity, tape.Opacity, 0.01f);
        // The cast cuts off rather than rounds: 0.456 is shown as 45 cm.
        Assert.Equal($"Should Width\n{(int)(length * 100)} cm", tape.Label);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)] // Where there are two L, the other one.
    public void LettersAreTouchedInTheOrderOfTheWordAndEachSoundsHigher(int which)
    {
        new SceneObject("Sounds").Add(new AudioController
        {
            GeneralAudioBank = new AudioBank([.. new[] { "reveal", "appear2", "acheivementMinor", "collision" }.Select(
                static name => new Sound { Name = name, Clip = SoundApp.Tone(name, 0.8) })]),
        });
        Play(new LetterPressingTemplate());
        _app.Run(2.5);
        string touched = "";
        var semitones = new List<double>();
        // Only letters that are next in the word can be activated, so there is one ball at a time
        // except at the first L, where there are two. Math.Min keeps the index valid when just one
        // is left. The loop ends once no ball waits for a touch.
        while (_app.World.Scenes.FindAll<TouchBall>().FindAll(static ball => ball.ActivateOnTouch) is { Count: > 0 } balls)
        {
            var ball = balls[Math.Min(which, balls.Count - 1)];
            touched += ball.Object.Name;
            // Turns the pitch factor back into semitones: a doubled pitch gives 12. The word
            // starts at 1 and climbs by 2 with each letter.
            Touch(ball, () => semitones.Add(12 * Math.Log2(
                _app.World.Scenes.FindAll<AudioSource>().FindLast(static source => source.Clip?.Name == "reveal")!.Pitch)));
        }
        Assert.Equal("HELLO", touched);
        Assert.Equal([1, 3, 5, 7, 9], semitones.Select(static x => Math.Round(x)));
        _app.Run(1);
        Assert.True(_isOver);
    }

    [Fact]
    public void AWrongLetterOnlyMoves()
    {
        Play(new LetterPressingTemplate());
        _app.Run(2.5);
        Touch(_app.World.Scenes.FindAll<TouchBall>().Find(static ball => !ball.ActivateOnTouch)!);
        // All five balls remain, and H is still the one to touch, so the wrong letter neither
        // vanished nor moved the word on.
        Assert.Equal(5, _app.World.Scenes.FindAll<TouchBall>().Count);
        Assert.Equal("H", Assert.Single(_app.World.Scenes.FindAll<TouchBall>(), static ball => ball.ActivateOnTouch).Object.Name);
    }

    /// <summary>
    /// Angles run clockwise from up, so up and to the right is 45. They are not brought into one
    /// range: left is -90, yet up and to the left is 315. A target straight ahead gives 90.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 90)]
    [InlineData(-1, 0, 1, -90)]
    [InlineData(-1, 1, 1, 315)]
    [InlineData(1, 1, 1, 45)]
    [InlineData(1, -1, 1, 135)]
    [InlineData(-1, -1, -1, 225)]
    public void AnArrowPointsToWhatOneLooksFor(float x, float y, float z, float angle) =>
        Assert.Equal(angle, ArrowGuideSequence.FindArrowAngle(new Vector3(x, y, z)));

    /// <summary>
    /// A missing target ends the step at once, an unseen one after the timeout of 2.5 seconds, and
    /// a found one after its message has been shown.
    /// </summary>
    [Theory]
    [InlineData("Clock", true, 5)]
    [InlineData("Clock", false, 3)]
    [InlineData("Nothing", true, 0.5)]
    public void LookingAroundEndsWhenSomethingIsFoundOrTimeIsOver(string target, bool looks, double seconds)
    {
        var clock = new SceneObject("Clock");
        clock.Transform.Position = new Vector3(-2, 1.2f, 0);
        clock.Add<ScriptTarget>();
        clock.Add<MVGazeTarget>();
        Play(new ArrowGuideNode { Target = target, Timeout = 2.5f, LocalisationID = "dialog/arrow" });
        _app.Run(0.4);
        // The clock is 2 to the left of the rig at its height, so a quarter turn to the left faces
        // it.
        if (looks)
            _headset.Head = new Pose(Vector3.Zero, Angles.FromEuler(0, -90, 0));
        _app.Run(0.5);
        Assert.Equal(looks && target == "Clock", _app.Find("You have found it.") is not null);
        _app.Run(seconds - 0.5);
        Assert.True(_isOver);
    }

    /// <summary>
    /// Standing is asked about again at the next step, sitting is not: the third step passes
    /// without a question. The fourth asks once more because it counts as a first run.
    /// </summary>
    [Fact]
    public void WhoSitsIsNotAskedAgainUntilAUnitBeginsAnew()
    {
        var terms = new TermSource("test");
        terms.Add("en", [new("stance/text", "Sitting or standing?"), new("stance/button1", "Sitting"), new("stance/button2", "Standing")]);
        Localisation.LoadLocalisationFromScenario(terms);
        (bool IsFirst, string? Answer)[] steps = [(true, "Standing"), (false, "Sitting"), (false, null), (true, "Sitting")];
        foreach (var (isFirst, answer) in steps)
        {
            _isOver = false;
            Play(new UserStanceToggleNode { TranslationID = "stance", FirstTimeRunning = isFirst });
            _app.Run(1);
            Assert.Equal(answer is not null, _app.Find("Sitting or standing?") is not null);
            if (answer is not null)
                _app.Press(answer);
            _app.Run(2);
            Assert.True(_isOver);
        }
    }

    /// <summary>The simulated headset's, wherever the mouse is.</summary>
    [Fact]
    public void HandsAtRestPressNothing()
    {
        var input = _app.World.Services.Get<InputState>();
        input.Headset = new SimulatedHeadset();
        int presses = 0;
        // Eight columns and eight rows, i / 8 being the integer row, spread targets over the area
        // from the top left corner to 1006 by 564.
        for (int i = 0; i < 64; i++)
            _sequencer.AddButton("Card", () => presses++).Pin(Anchor.TopLeft, i % 8 * 128, i / 8 * 72).Sized(110, 60);
        _app.Run(1);
        foreach (var place in new Vector2[] { new(0, 0), new(1270, 0), new(640, 360), new(0, 710), new(1270, 710) })
        {
            var sent = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_MOUSE_MOTION };
            (sent.motion.x, sent.motion.y) = (place.X, place.Y);
            input.Receive(sent);
            _app.Run(0.5);
        }
        Assert.Equal(0, presses);
    }

    private void Touch(TouchBall ball, Action? whenTouched = null)
    {
        // The hand is placed in the rig's space and moved back by the fingertip's offset, so that
        // the finger and not the hand's origin meets the ball. Without rotation a plain
        // subtraction is enough.
        _headset.Right.Place(_rig.Transform.ToLocalPoint(ball.Transform.Position) - HandController.Fingertip, Quaternion.Identity);
        _app.Run(0.1);
        // Called while the hand is still at the ball, before it draws back and a further second
        // passes in which the next letter can get ready.
        whenTouched?.Invoke();
        Reach(apart: 0.5f, ahead: 0.1f);
        _app.Run(1);
    }

    private void PullTrigger()
    {
        // One frame down and one frame up make a complete pull, so a later call counts as a new
        // one.
        _headset.Left.Press(trigger: 1);
        _app.RunFrame();
        _headset.Left.Press();
        _app.RunFrame();
    }

    private void Reach(float apart, float ahead)
    {
        // Positions are relative to the rig: 0.4 apart puts the hands at -0.2 and 0.2, level with
        // its origin. Callers run the app afterwards for the pose to be noticed.
        _headset.Left.Place(new Vector3(-apart / 2, 0, ahead), Quaternion.Identity);
        _headset.Right.Place(new Vector3(apart / 2, 0, ahead), Quaternion.Identity);
    }

    private void Play(StepTemplate template) => Play(new GenericStepNode { Prefab = template });

    private void Play(StepNode step)
    {
        var graph = new MVNodeGraph("First steps");
        // The inner Add calls run before Connect, so the step is already part of the graph when
        // its own exit is connected next.
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("step", step));
        graph.Connect(step, "exit", graph.Add("end", new Note(() => _isOver = true)));
        _sequencer.ClearStackAndPlay(graph, "");
    }

    private sealed class Note(Action whenEntered) : StepNode
    {
        public override void OnEnter() => whenEntered();
    }
}

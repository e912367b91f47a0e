/*
 * Tests the face as a mix of influences on the same shapes: blinking, commanded eyes, moods,
 * speech and raised brows. Every test works on anna, invited by the constructor, and reads shape
 * weights between 0 and 100 from her face renderer while the Meeting's app runs. The recurring
 * rule is that one influence must not erase another or leave a trace when it ends. Some tests add
 * a second Face to the same renderer in order to supply their own sets of shapes.
 */
using Mirevo.Avatars;
using Mirevo.Avatars.Faces;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.People;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Avatars;

public sealed class FaceTests : IDisposable
{
    private static readonly string[] _mouths = ["viseme_aa", "viseme_E", "viseme_I", "viseme_O", "viseme_U", "viseme_PP", "viseme_SS"];

    private readonly Meeting _meeting = new();
    private readonly Avatar _anna;

    public FaceTests() => _anna = Meeting.Invite("anna", _meeting.Near);

    private ShapeWeights Shapes => _anna.Face!.FaceRenderer.Shapes;

    /// <summary>
    /// The strongest of the mouth shapes tells how far speech opens the mouth, whichever sound is
    /// being formed.
    /// </summary>
    private float Mouth => _mouths.Max(WeightOf);

    public void Dispose() => _meeting.Dispose();

    [Fact]
    public void EyesThatCloseDuringABlinkStayClosed()
    {
        // Waits for the middle of a blink, the moment when its reopening could undo the command.
        // Five seconds leave time for further blinks to interfere.
        _meeting.App.RunUntil(() => WeightOf("eyeBlinkLeft") > 50);
        ScriptTarget.Find("annaEyes")!.SetCommand("close");
        _meeting.App.Run(5);
        Assert.Equal((100, 100), (WeightOf("eyeBlinkLeft"), WeightOf("eyeBlinkRight")));

        // Taking another seat ends the commanded closing, and the eyes open again.
        _anna.PlaceInSeat(_meeting.Far);
        _meeting.App.RunUntil(() => WeightOf("eyeBlinkLeft") == 0);
    }

    [Fact]
    public void SomebodyBlinksAboutEveryTwoSeconds()
    {
        int blinks = 0;
        bool wasClosed = false;
        // One minute at 60 frames a second. A blink is counted when the lid passes 50 on the way
        // down, so its length does not matter; 18 to 34 blinks mean one every 1.8 to 3.3 seconds.
        for (int i = 0; i < 60 * 60; i++)
        {
            _meeting.App.RunFrame();
            bool isClosed = WeightOf("eyeBlinkLeft") > 50;
            blinks += isClosed && !wasClosed ? 1 : 0;
            wasClosed = isClosed;
        }
        Assert.InRange(blinks, 18, 34);
    }

    [Fact]
    public void WhoSmilesAndSpeaksGoesOnSmilingAndShutsTheirMouthAfterwards()
    {
        _anna.SetEmotionTo(Emotions.Happy);
        // The smile needs time to reach its full 90 before speech starts; the loop then demands
        // that value in every frame.
        _meeting.App.Run(1);
        _anna.Say(AudioFile.Load(ContentFolder.PathOf("speech/anna_welcome.wav")));
        float widest = 0;
        while (_anna.VoiceSource!.IsPlaying)
        {
            _meeting.App.RunFrame();
            widest = Math.Max(widest, Mouth);
            Assert.Equal(90, WeightOf("mouthSmile"), 0.1f);
        }
        Assert.True(widest > 40, $"The mouth opens to {widest:0}.");
        _meeting.App.Run(0.5);
        Assert.Equal(0, Mouth, 0.1f);
    }

    [Fact]
    public void ALearnersBodySpeaksWithTheirVoice()
    {
        // The recording replaces the microphone before the learner enters the body. The mouth
        // stays shut until the microphone is started, so it follows captured sound and not merely
        // the file's presence.
        AudioRecorder.Of(_meeting.App.World).Replace(
            new FileMicrophone(_meeting.App.World.Clock, AudioFile.Load(ContentFolder.PathOf("speech/anna_welcome.wav"))));
        _anna.SetBodyForFirstPersonPoV(true, hideBody: false);
        _meeting.App.Run(1);
        Assert.Equal(0, Mouth);

        MVMicrophone.Instance!.StartMicrophone();
        _meeting.App.RunUntil(() => Mouth > 40);
        MVMicrophone.Instance.End();
        _meeting.App.Run(0.5);
        Assert.Equal(0, Mouth, 0.1f);
    }

    [Fact]
    public void BrowsThatAMoodCatchesRaisedComeDown()
    {
        var group = new BlendShapesSetGroup(
            new BlendShapesSet("Happy", new Dictionary<string, float> { ["mouthSmile"] = 50, ["no such shape"] = 50 }));
        var face = _anna.Object.Add(new Face(_anna.Face!.FaceRenderer) { EmotionBlendshapes = group, EyeBrowBlendshapes = ["browUpLeft"] });
        _meeting.App.Run(1);
        float rest = WeightOf("browUpLeft");
        // Each round changes the mood while the brows are about 20 above rest. If the raised value
        // were taken as the new resting value, the error would grow over five rounds. The unknown
        // shape and the missing mood are ignored, so the smile stays at 50.
        for (int i = 0; i < 5; i++)
        {
            face.AttemptRaiseEyebrows(force: true);
            _meeting.App.Run(0.11);
            Assert.InRange(WeightOf("browUpLeft") - rest, 15, 25);
            face.SetEmotion(Emotions.Happy);
            face.SetEmotion(Emotions.Sad); // This face has no such mood.
            _meeting.App.Run(0.8);
        }
        Assert.Equal((rest, 50), (WeightOf("browUpLeft"), WeightOf("mouthSmile")));
    }

    [Fact]
    public void BrowsThatSpeechRaisesInANewMoodComeToRestWhereThatHasThem()
    {
        _anna.SetEmotionTo(Emotions.Fear);
        // The mood is still blending in when the brows go up. They must settle at the 60 that Fear
        // asks for, not at the value they had when the raise began.
        _meeting.App.Run(0.2);
        _anna.Face!.AttemptRaiseEyebrows(force: true);
        _meeting.App.Run(2);
        Assert.Equal(60, WeightOf("browUpLeft"), 0.1f);
    }

    [Fact]
    public void OlderFacesShowExpressionsAndSpareReservedShapes()
    {
        // Weights belong to names by position: Smile gets 80 and jawOpen 60. "Smile" still finds
        // the shape mouthSmile, while jawOpen is reserved and stays at 0.
        var set = new ExpressionSet(["Smile", "jawOpen"], [new Expression(Emotions.Happy, [80, 60])]);
        var face = _anna.Object.Add(new Face(_anna.Face!.FaceRenderer)
        {
            ExpressionSet = set,
            ReservedBlendshapes = [Shapes.IndexOf("jawOpen")],
        });
        face.SetEmotion(Emotions.Happy);
        _meeting.App.Run(0.8);
        Assert.Equal((80, 0), (WeightOf("mouthSmile"), WeightOf("jawOpen")));
    }

    [Fact]
    public void OfSeveralSetsTheStrongestCounts()
    {
        var group = new BlendShapesSetGroup(
            new BlendShapesSet("A", new Dictionary<string, float> { ["jawOpen"] = 80 }),
            new BlendShapesSet("B", new Dictionary<string, float> { ["jawOpen"] = 100 }));
        var mix = new BlendShapeController(_anna.Face!.FaceRenderer, group);
        // Weights are percentages by position in the group. A gives 80 at 100 percent and B gives
        // 100 at 50 percent, so the result is the larger of 80 and 50 and not their sum of 130.
        mix.SetWeight(0, 100);
        mix.SetWeight(1, 50);
        mix.Evaluate();
        Assert.Equal(80, WeightOf("jawOpen"), 0.01f);
    }

    private float WeightOf(string shape) => Shapes[Shapes.IndexOf(shape)];
}

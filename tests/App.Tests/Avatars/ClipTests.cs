/*
 * Tests recording movement into clips and playing it on another object, and separately how the
 * detail bias depends on the camera's view. The recorders sample while the Meeting's app runs
 * frames, so each test starts recording, lets time pass, stops, and only then uses the clip.
 * Playback finds its targets by name, which is why AddLamp builds identical pairs.
 */
using Mirevo.Avatars.Motion.Clips;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.App.Tests.Avatars;

/// <summary>Movements recorded as clips, and how much detail a headset's view wants.</summary>
public sealed class ClipTests : IDisposable
{
    private readonly Meeting _meeting = new();

    public void Dispose() => _meeting.Dispose();

    [Fact]
    public void AnythingElseOfTheSameNamesMovesAsRecorded()
    {
        var (lamp, other) = (AddLamp(), AddLamp());
        var recorder = lamp.Add<SceneObjectRecorder>();
        recorder.StartRecording();
        // Sixty frames make one second. The head turns 6 degrees and the lamp grows by a sixtieth
        // per frame, so playback at half a second should show about 180 degrees and a scale of
        // 1.5.
        for (int i = 0; i < 60; i++)
        {
            lamp.GetChild("Head").Transform.LocalRotation = Angles.FromEuler(0, 6 * i, 0);
            lamp.Transform.LocalScale = new Vector3(1 + (i / 60f));
            _meeting.App.RunFrame();
        }
        recorder.StopRecording();
        // Paths are relative to the recorded object, so the root's own path is empty and any lamp
        // with a Head can use the clip.
        Assert.Equal(["", "Head"], recorder.Clip!.Objects.Select(static one => one.PathName));
        Assert.Equal(1, recorder.Clip.Length, 0.03f);

        other.Add<SceneObjectAnimator>().Play(recorder.Clip);
        _meeting.App.Run(0.5);
        Assert.Equal(180, other.GetChild("Head").Transform.LocalEulerAngles.Y, 15f);
        Assert.Equal(1.5f, other.Transform.LocalScale.X, 0.05f);
        // Stopping again without a new start leaves a clip of no length.
        recorder.StopRecording();
        Assert.Equal(0, recorder.Clip.Length);
    }

    [Fact]
    public void ARecordingEndsBeforeItFillsTheMemory()
    {
        var recorder = AddLamp().Add(new SceneObjectRecorder { MaxFrames = 10, IncludeChildren = false });
        recorder.StartRecording();
        _meeting.App.Run(1);
        Assert.False(recorder.IsRecording);
        // The recording stops by itself and holds one key more than MaxFrames. Without children
        // there is one object, although the lamp has a head.
        Assert.Equal(11, Assert.Single(recorder.Clip!.Objects).Curves[9].AnimCurve.Count);
    }

    [Fact]
    public void SomebodyNodsAndWavesAsSomebodyElseDid()
    {
        var (anna, samuel) = (Meeting.Invite("anna", _meeting.Near), Meeting.Invite("samuel", _meeting.Far));
        var recorder = new SceneObject("Recorder").Add(new IKRecorder { AvatarIk = anna.IK, TargetIk = samuel.IK });
        // The finger is bent after each solve, so the recorder must read the final pose; a value
        // taken earlier would miss the 50 degrees.
        anna.Object.Get<Skeleton>().Solved += () => anna.Object.Get<Skeleton>()["LeftIndex2"].LocalRotation = Angles.FromEuler(50, 0, 0);
        recorder.StartRecording();
        _meeting.App.Run(0.5);
        recorder.StopRecording();
        recorder.PlayAnimation();
        _meeting.App.Run(0.3);
        Assert.Equal(50, FingerOf(samuel), 1f);
        recorder.StopAnimation();
        _meeting.App.Run(0.1);
        Assert.NotEqual(50, FingerOf(samuel), 5f);

        static float FingerOf(Mirevo.Avatars.Avatar who) => Angles.ToEuler(who.Object.Get<Skeleton>()["LeftIndex2"].LocalRotation).X;
    }

    /// <summary>
    /// The bias is tan(view / 2) / tan(30°), the ratio to a 60-degree view: 100 gives 1.192 / 0.577
    /// = 2.064, and 120 gives 3. Views of 75 and 125 fall outside the accepted range and get the
    /// neutral 1.
    /// </summary>
    [Theory]
    [InlineData(100, 2.064f)]
    [InlineData(80, 1.453f)]
    [InlineData(120, 3)]
    [InlineData(89.7f, 1)] // What a display says that has no view yet.
    [InlineData(75, 1)]
    [InlineData(125, 1)]
    public void AWideViewKeepsFineThingsFartherAway(float view, float bias)
    {
        AppSettings.Features.VR = true;
        Camera.Main!.FieldOfView = view;
        new SceneObject("Detail").Add<VRLODBiasSetter>().ApplyBiasNow();
        Assert.Equal(bias, DetailLevels.GetBias(_meeting.App.World), 0.002f);
    }

    private static SceneObject AddLamp()
    {
        var lamp = new SceneObject("Lamp");
        _ = new SceneObject("Head", lamp);
        return lamp;
    }
}

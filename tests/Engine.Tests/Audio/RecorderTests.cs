/*
 * Checks that a recorder fills its clip at the rate asked for, goes round or stops at the end, and
 * notices an unplugged microphone. The microphone gives a tone of 24,000 samples a second and is
 * built on the world's clock, which Studio.Listen moves on frame by frame. Each test starts a
 * recording, listens for a while and then asks the recorder for its state.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;

namespace Mirevo.Engine.Tests.Audio;

public sealed class RecorderTests : IDisposable
{
    private const string Default = "";

    private readonly Studio _studio = new();
    private readonly FileMicrophone _microphone;
    private readonly AudioRecorder _recorder;

    public RecorderTests()
    {
        _microphone = new FileMicrophone(_studio.World.Clock, Studio.Tone(1.5, hertz: 400, rate: 24000));
        _recorder = _studio.World.Services.Add(new AudioRecorder(_studio.World, _microphone));
    }

    public void Dispose() => _studio.Dispose();

    [Fact]
    public void ARecordingGoesRoundAndRound()
    {
        var clip = _recorder.Start(Default, seconds: 1, rate: 16000, loops: true)!;
        _studio.Listen(1.25);
        // 1.25 s at 16,000 a second make 20,000 samples. The clip holds 16,000, so writing has
        // come round to 4,000.
        Assert.Equal(4000, _recorder.PositionOf(Default));

        // 400 Hz repeat after a second, so old and new samples fit together.
        float[] samples = new float[16000];
        clip.Read(samples);
        for (int i = 0; i < samples.Length; i++)
            Assert.Equal(Math.Sin(2 * Math.PI * 400 * i / 16000), samples[i], 0.01);
    }

    [Fact]
    public void ARecordingThatDoesNotLoopEndsWhenItsClipIsFull()
    {
        _recorder.Start(Default, seconds: 0.5f, rate: 16000, loops: false);
        _studio.Listen(0.4);
        Assert.True(_recorder.IsRecording(Default));
        _studio.Listen(0.4);
        Assert.False(_recorder.IsRecording(Default));
        // Full after 0.5 s x 16,000 = 8,000 samples. The position stays at the end and does not go
        // back to 0.
        Assert.Equal(8000, _recorder.PositionOf(Default));
    }

    [Fact]
    public void UnpluggingEndsARecording()
    {
        _recorder.Start(Default, seconds: 5, rate: 16000, loops: true);
        _studio.Listen(0.1);

        _microphone.IsPluggedIn = false;
        _studio.Listen(0.1);

        Assert.False(_recorder.IsRecording(Default));
        Assert.True(_recorder.WasUnplugged(Default));
        Assert.False(_recorder.CanRecord(Default));
        Assert.Null(_recorder.Start(Default, seconds: 5, rate: 16000, loops: true));
    }
}

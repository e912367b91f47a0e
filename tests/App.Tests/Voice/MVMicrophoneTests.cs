/*
 * Checks the shared microphone component against a simulated device whose recording runs on the
 * world's clock, so that Run decides how much of it has been heard. The constructor wires device,
 * recorder and component in that order, and each test gets a fresh set. Listeners are counted:
 * StartMicrophone adds one, End takes one away, and the device closes with the last. Some tests
 * replace the recorder's input with the nested fakes, which log what is opened or fail in a chosen
 * way. LoudRoomTests checks, with recognition running, that noise is not taken for speech.
 */
using Mirevo.App.Tests.Analysis;
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.UI.Meters;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Voice;

public sealed class MVMicrophoneTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly FileMicrophone _device;
    private readonly AudioRecorder _recorder;
    private readonly MVMicrophone _microphone;
    private readonly List<bool> _changes = [];

    public MVMicrophoneTests()
    {
        // Ten seconds: speech, a short pause at 4.0, speech, and silence from 6.0 on.
        float[] spoken = new float[160000];
        // At 16000 samples a second, the pause from 64000 to 70400 lasts 0.4 seconds, and the
        // speech ends at 96000, which is 6.0. Samples after that keep the array's zeros.
        for (int i = 0; i < 96000; i++)
            spoken[i] = i is >= 64000 and < 70400 ? 0 : 0.5f * MathF.Sin(i * 0.2f);
        _device = new FileMicrophone(_app.World.Clock, new AudioClip("desk", spoken, channels: 1, rate: 16000));
        _recorder = _app.World.Services.Add(new AudioRecorder(_app.World, _device));
        _microphone = new SceneObject("Managers").Add<MVMicrophone>();
        _microphone.OnRecordingStateChange += _changes.Add;
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ItRecordsUntilTheLastListenerHasEnded()
    {
        var clip = _microphone.StartMicrophone();
        Assert.Same(clip, _microphone.StartMicrophone());

        _microphone.End();
        Assert.True(_microphone.IsRecording());
        Assert.DoesNotContain(_app.Lines, static line => line.Level == LogLevel.Error); // They share it on purpose.

        _microphone.End();
        Assert.False(_microphone.IsRecording());
        Assert.Equal([true, false], _changes);
    }

    [Fact]
    public void BarsFollowTheVoiceWhileTheyShow()
    {
        var bars = new SceneObject("Screen").Add<Canvas>().Object.Add(new VUMeterUI { FollowsVoice = true });
        // One second in, the recording speaks; at seven it has been silent for one. Hiding the
        // bars must also give up the listener they hold.
        _app.Run(1);
        Assert.Equal(1, bars.BrightnessOf(0));
        _app.Run(6);
        Assert.Equal(0, bars.BrightnessOf(0));
        bars.Object.ActiveSelf = false;
        Assert.False(_microphone.IsRecording());
    }

    [Fact]
    public void ASurplusEndDoesNotCountAgainstTheNextListener()
    {
        _microphone.End();
        // The count must not have gone to -1, or this start would bring it to 0 and nothing would
        // record.
        _microphone.StartMicrophone();
        Assert.Equal(1, _microphone.ListenersCount);
        Assert.True(_microphone.IsRecording());
    }

    [Fact]
    public void UnpluggingIsAnErrorAndTheNextListenerStartsAnew()
    {
        _microphone.StartMicrophone();
        _app.Run(0.5);
        Assert.False(_microphone.MicrophoneAccessError);

        _device.IsPluggedIn = false;
        _app.Run(0.5);
        Assert.True(_microphone.MicrophoneAccessError);
        Assert.False(_microphone.TryGetCaptureSamples(new float[100], 0, 100));
        Assert.Single(_app.Lines, static line => line.Text.Contains("unplugged"));

        _device.IsPluggedIn = true;
        _microphone.StartMicrophone();
        Assert.False(_microphone.MicrophoneAccessError);
        Assert.True(_microphone.IsRecording());
    }

    [Fact]
    public void WhoeverListensGoesOnInTheSameClipWhenTheMicrophoneIsBack()
    {
        var clip = _microphone.StartMicrophone();
        _app.Run(1);
        _device.IsPluggedIn = false;
        _app.Run(3);
        int position = _microphone.GetCapturePosition();
        Assert.True(_microphone.MicrophoneAccessError);

        _device.IsPluggedIn = true;
        _app.Run(1.5);
        Assert.False(_microphone.MicrophoneAccessError);
        Assert.Same(clip, _microphone.RecordingClip);
        // Positions are samples: the recording must have grown by 4000 to 24000, a quarter of a
        // second up to the full 1.5 that ran. Reopening may thus use up to 1.25 seconds.
        Assert.InRange(_microphone.GetCapturePosition(), position + 16000 / 4, position + 16000 * 3 / 2);
    }

    [Fact]
    public void AnotherMicrophoneTakesOverAtOnceAndTheSystemsStandsInForOneThatIsGone()
    {
        var desk = new Microphones("built in", "headset");
        _recorder.Replace(desk);
        var clip = _microphone.StartMicrophone();
        _app.Run(0.5);
        _microphone.Device = "headset";
        _app.Run(0.1);
        Assert.Equal("headset", desk.Opened[^1]);

        // With its device gone, the component opens the empty name, which means the system's
        // choice, yet it keeps "headset" as its wish and goes back once that is listed again.
        desk.Names.Remove("headset");
        _app.Run(1.5);
        Assert.Equal("", desk.Opened[^1]);
        desk.Names.Add("headset");
        _app.Run(1.5);
        Assert.Equal("headset", desk.Opened[^1]);
        Assert.Same(clip, _microphone.RecordingClip);
        Assert.True(_microphone.IsRecording());
    }

    [Fact]
    public void ItIsTriedOutOnceUntilDevicesComeOrGo()
    {
        var desk = new Microphones("refused");
        _recorder.Replace(desk);
        _app.Run(0.1);
        // Six seconds of asking must cost a single attempt to open. The 1.1 seconds further down
        // are enough for a new name to be noticed and tried.
        for (int i = 0; i < 60; i++, _app.Run(0.1))
            Assert.False(_microphone.CanBeOpened);
        Assert.Single(desk.Opened);

        // Added last, "headset" is now what the fake takes for the system's choice, so opening the
        // empty name no longer ends at "refused".
        desk.Names.Add("headset");
        _app.Run(1.1);
        Assert.True(_microphone.CanBeOpened);
        Assert.Equal(2, desk.Opened.Count);
    }

    [Fact]
    public void NoMicrophoneIsLeftOnAfterAnotherOneWasChosen()
    {
        _microphone.StartMicrophone();
        _microphone.StartMicrophone();
        Assert.True(_microphone.SetDeviceByIndex(0));
        _microphone.Restart();
        Assert.True(_recorder.IsRecording("desk"));
        Assert.False(_recorder.IsRecording(""));

        // The name changes while "desk" is still open, so the last End must close what was opened
        // and not what Device now says.
        _microphone.Device = "";
        _microphone.End();
        _microphone.End();
        Assert.False(_recorder.IsRecording("desk"));
    }

    [Fact]
    public void ItTellsSpeechFromSilence()
    {
        _microphone.StartMicrophone();
        _app.Run(1);
        Assert.True(_microphone.NoSignalDetected); // The average needs 64 frames.
        _app.Run(2);
        Assert.False(_microphone.NoSignalDetected);
        Assert.Equal(50, _microphone.PeakMicLevel, 0.5f);

        _app.Run(7);
        Assert.Equal(10, _microphone.TimeListening, 0.05f);
        // Of the ten seconds, the last four are silent. The counter starts later because the
        // average must fall first, hence 2.5 as the lower bound.
        Assert.InRange(_microphone.SilenceCounter, 2.5f, 4);
        // The average takes a second to fall; after half a second more, silence is no pause in speech.
        Assert.InRange(_microphone.TimeSpeaking, 6.5f, 7.6f);
    }

    [Fact]
    public void DevicesAreChosenByTheirPlaceInTheList()
    {
        // The empty name is not in the list, so it has no index. A refused index leaves the name
        // as it was.
        Assert.Equal(-1, _microphone.GetCurrentDeviceIndex());
        Assert.False(_microphone.SetDeviceByIndex(1));
        Assert.False(_microphone.SetDeviceByIndex(-1));
        Assert.Equal("", _microphone.Device);
        Assert.True(_microphone.SetDeviceByIndex(0));
        Assert.Equal(0, _microphone.GetCurrentDeviceIndex());
    }

    [Theory]
    [InlineData("plugged in", true, null)]
    [InlineData("unplugged", false, "No microphone found")]
    [InlineData("closed", false, "Failed to start microphone")]
    [InlineData("mute", false, "Timed out")]
    public void TheAccessTestSaysWhatIsWrong(string state, bool success, string? message)
    {
        _device.IsPluggedIn = state != "unplugged";
        if (state is "closed" or "mute")
            _recorder.Replace(new BrokenMicrophone(opens: state == "mute"));
        MicrophoneTestResult? result = null;

        _microphone.StartRoutine(_microphone.TestMicrophoneAccess(outcome => result = outcome, timeoutSeconds: 2));
        // Just beyond the timeout of 2 seconds, so that the mute microphone has its result too.
        // Whatever the outcome, the access test must hand its listener back, as the last two
        // checks demand.
        _app.Run(2.1);

        Assert.Equal((success, message, message == "Timed out"), (result!.Success, result.ErrorMessage, result.TimedOut));
        Assert.False(_microphone.IsRecording());
        Assert.Equal(0, _microphone.ListenersCount);
    }

    /// <summary>Several that can be pulled out. The system has chosen the last one, and lets nobody use "refused".</summary>
    private sealed class Microphones(params string[] names) : IAudioInput
    {
        public List<string> Names { get; } = [.. names];

        public List<string> Opened { get; } = [];

        /// <summary>
        /// A copy, so that a list handed out earlier does not change when a test pulls a name out.
        /// </summary>
        public IReadOnlyList<string> FindNames() => [.. Names];

        public IAudioInputStream? Open(string name, int rate)
        {
            Opened.Add(name);
            string device = name.Length > 0 ? name : Names[^1];
            return device == "refused" ? null : new Stream(this, device);
        }

        public void Dispose()
        {
        }

        private sealed class Stream(Microphones owner, string name) : IAudioInputStream
        {
            /// <summary>
            /// Looked up anew at each question, so removing a name from Names disconnects a stream
            /// that is already open.
            /// </summary>
            public bool IsConnected => owner.Names.Contains(name);

            public int Read(Span<float> target) => 0;

            public void Dispose()
            {
            }
        }
    }

    /// <summary>Is listed, but cannot be opened, or never hears anything.</summary>
    private sealed class BrokenMicrophone(bool opens) : IAudioInput, IAudioInputStream
    {
        public bool IsConnected => true;

        public IReadOnlyList<string> FindNames() => ["broken"];

        /// <summary>
        /// It serves as its own stream: opened but mute, it stays connected and reads 0 samples
        /// until the access test times out.
        /// </summary>
        public IAudioInputStream? Open(string name, int rate) => opens ? this : null;

        public int Read(Span<float> target) => 0;

        public void Dispose()
        {
        }
    }
}

public sealed class LoudRoomTests
{
    [Fact]
    public void ALoudRoomIsNoVoiceWhereTheSpeechServiceKnowsVoices()
    {
        var words = SpokenWords.Say("That is a good answer.");
        var room = SpokenWords.AddNoise(AudioClip.Silent("room", 20 * words.Rate, 1, words.Rate), 0.3f);
        using var speech = new AnswerApp(SpokenWords.Join([words, room]));
        string heard = "";
        speech.Recognition.PhraseProcessedEvent += text => heard = text;
        speech.Start();
        speech.App.Run(words.Seconds + 2);
        speech.App.RunUntil(() => heard.Length > 0);
        // Taken once the phrase is heard, when just the noise is left. The counter then has to
        // rise by the full three seconds, although noise of 0.3 is far from silent by its
        // loudness.
        float before = speech.Microphone.SilenceCounter;
        speech.App.Run(3);
        Assert.Equal(3, speech.Microphone.SilenceCounter - before, tolerance: 0.1f);
        Assert.True(speech.Microphone.NoSignalDetected);
    }
}

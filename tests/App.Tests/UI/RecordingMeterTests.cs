/*
 * Feeds a steady tone to speech recognition in place of a voice and reads what the meter tells the
 * learner: the time, the level, and the reason if nobody is heard. The meter is a child of a plain
 * canvas and finds the state of listening by itself; the tests only change settings, the
 * microphone or the backend, and let time run. Texts are compared as shown, and the first two are
 * the time and what is left of it.
 */
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.UI.Recording;

namespace Mirevo.App.Tests.UI;

public sealed class RecordingMeterTests : IDisposable
{
    /// <summary>
    /// Ten minutes outlast every test here, so the tone does not end by itself. As a field it is
    /// set up before the constructor adds the meter.
    /// </summary>
    private readonly SpeechApp _speech = new(Tone(seconds: 600));
    private readonly RecordingMeterUI _meter;

    public RecordingMeterTests() => _meter = new SceneObject("Screen").Add<Canvas>().AddChild<RecordingMeterUI>();

    private string[] Texts => [.. _meter.Object.FindAllInChildren<Text>().Select(static text => text.Value)];

    public void Dispose() => _speech.Dispose();

    [Fact]
    public void TheLastHalfMinuteIsCountedDown()
    {
        _meter.StartTimer(60);
        Assert.Contains("of 1:00", Texts);
        _speech.App.Run(35);
        Assert.Equal(["0:35", "25 s left"], Texts.Take(2));
        // 59.2 of 60 seconds are over. The remaining 0.8 is shown as 1, so the rest is rounded up.
        _speech.App.Run(24.2);
        Assert.Contains("1 s left", Texts);
        _meter.StopTimer();
        Assert.Contains("0:00", Texts);
    }

    [Fact]
    public void TheLevelFollowsTheVoiceAndFallsSlowly()
    {
        _speech.Listen();
        _speech.App.Run(0.2);
        Assert.Contains("We hear you well", Texts);
        Assert.Equal(1, _meter.VolumeLevel);
        _speech.Recognition.StopListening();
        _speech.App.Run(0.1);
        // A tenth of a second after listening stops, the level has lost about 0.2 of its 1, where
        // a meter without smoothing would be at 0.
        Assert.Equal(0.8, _meter.VolumeLevel, 0.05);
    }

    [Theory]
    [InlineData("privacy", "Your settings do not allow us to listen.", false)]
    [InlineData("typing", "You have chosen to answer without speaking.", false)]
    [InlineData("internet", "There is no internet connection.", false)]
    [InlineData("language", "So far we understand your language only in writing here.", false)]
    [InlineData("service", "We cannot understand you at the moment.", true)]
    public void ItSaysWhyNobodyIsHeardAndWhatCanBeDone(string missing, string reason, bool canRetry)
    {
        // Language and backend are changed before listening starts, the other conditions after it,
        // so the meter has to notice those while it runs.
        if (missing == "language")
            Keys.LanguageCode.Set("fr");
        if (missing == "service")
            _speech.Backend.Dispose();
        _speech.Listen();
        Keys.VoiceRecognitionAllowed.Set(missing != "privacy");
        Keys.VoiceAlternativeInput.Set(missing == "typing");
        AppSettings.Features.Internet = missing != "internet";
        _speech.App.Run(0.1);
        Assert.Contains(reason, Texts);
        // True only for a button that exists and can be seen, so one that is merely hidden counts
        // as no offer.
        Assert.Equal(canRetry, _speech.App.FindButton("Try again") is { Object.ActiveInTree: true });
        Assert.False(_meter.SpeechRecognitionOk);
    }

    [Fact]
    public void WhoSpeaksIntoAMutedMicrophoneIsToldBeforeTheMinuteIsOver()
    {
        // One second of silence, 16000 samples at 16000 a second. It has to replace the tone
        // before Listen.
        _speech.App.World.Services.Find<AudioRecorder>()!.Replace(new FileMicrophone(
            _speech.App.World.Clock, AudioClip.Silent("muted", length: 16000, channels: 1, rate: 16000)));
        _speech.Listen();
        _meter.StartTimer(60);
        // Silence is not held against the speaker at once: after 3 seconds the meter is still
        // content, after 6 it warns.
        _speech.App.Run(3);
        Assert.Contains("We hear you well", Texts);
        _speech.App.Run(3);
        Assert.Contains("We can hardly hear you", Texts);
    }

    [Fact]
    public void WhoSpeaksInVainIsToldOnceButNotOfAMoment()
    {
        var told = new List<string>();
        EventsManager.Subscribe<NotHeardEvent>(problem => told.Add(problem.Reason));
        _speech.Listen();
        _meter.StartTimer(60);
        AppSettings.Features.Internet = false;
        _speech.App.Run(1);
        // An outage of one second, followed by five good ones, is not worth an event. The later
        // one lasts ten seconds and is told once, not again and again.
        AppSettings.Features.Internet = true;
        _speech.App.Run(5);
        Assert.Empty(told);
        AppSettings.Features.Internet = false;
        _speech.App.Run(10);
        Assert.Equal(["There is no internet connection."], told);
    }

    /// <summary>
    /// A sine at full strength, which gives the level of 1. Steps of 0.5 radians at 8000 samples a
    /// second make about 637 Hz.
    /// </summary>
    private static AudioClip Tone(int seconds) =>
        new("tone", [.. Enumerable.Range(0, seconds * 8000).Select(static i => MathF.Sin(i * 0.5f))], channels: 1, rate: 8000);
}

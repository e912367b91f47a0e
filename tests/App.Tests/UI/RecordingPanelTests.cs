/*
 * Follows a recording from the press on "Start" through the countdown to its end, and checks what
 * the learner is told when the microphone goes away. The first test collects the states that the
 * panel reports and compares the whole list, so a state too many fails as well. The microphone
 * tests unplug a simulated device and wait for the words on the screen. The last one runs the
 * countdown alone.
 */
using Mirevo.Activities.Answers;
using Mirevo.App.Tests.Voice;
using Mirevo.UI.Recording;
using Mirevo.Voice.Recording;
using static Mirevo.UI.Recording.RecordingControlPanel.States;

namespace Mirevo.App.Tests.UI;

public sealed class RecordingPanelTests : IDisposable
{
    private readonly PopupApp _popups = new();

    private TestApp App => _popups.App;

    public void Dispose() => _popups.Dispose();

    /// <param name="after">Seconds after the press on "Start".</param>
    /// <param name="then">What happens then.</param>
    [Theory]
    [InlineData(false, 2.9, "", new[] { Wait, Countdown })]
    [InlineData(false, 3.1, "", new[] { Wait, Countdown, Recording })]
    [InlineData(true, 0.05, "", new[] { Wait, Countdown, Recording })]
    [InlineData(false, 3.6, "press", new[] { Wait, Countdown, Recording })] // The finger was still there.
    [InlineData(false, 4.2, "press", new[] { Wait, Countdown, Recording, Stopped })]
    [InlineData(false, 1, "press", new[] { Wait, Countdown, Recording })]
    [InlineData(false, 1, "stop", new[] { Wait, Countdown, Stopped })]
    [InlineData(false, 1, "skip", new[] { Wait, Countdown, Skipped })]
    public void ARecordingBeginsAfterTheCountdownAndNotOnceItWasStopped(
        bool skipsCountdown, double after, string then, RecordingControlPanel.States[] expected)
    {
        var panel = _popups.Screen.AddChild<RecordingControlPanel>();
        var states = new List<RecordingControlPanel.States>();
        // Subscribed before Setup and Show, so that the Wait at the beginning is in the list too.
        panel.OnStateChange += states.Add;
        panel.Setup(immediateRecordingStart: false, hideRecordingButton: false, skipsCountdown);
        panel.Dialog.Show();
        App.Run(0.5);
        _popups.Click("Start");
        // The countdown takes three seconds: at 2.9 the list ends with Countdown, at 3.1 with
        // Recording. A press at 3.6 comes too soon after that to end the recording, one at 4.2
        // ends it.
        App.Run(after);
        switch (then)
        {
            case "press":
                // During the countdown this press changes nothing and the recording still begins,
                // whereas StopRecording and SkipRecording end it there and then.
                _popups.Click("Finish");
                break;
            case "stop":
                panel.StopRecording();
                break;
            case "skip":
                panel.SkipRecording();
                break;
        }
        // Waits past the moment when the countdown would have ended, so that a recording that
        // starts in spite of a stop shows up in the list.
        if (then.Length > 0)
            App.Run(5);
        Assert.Equal(expected, states);
    }

    [Fact]
    public void WithoutAMicrophoneNobodySaysThatItRecords()
    {
        var device = Listener.AddTo(App.World).Microphone;
        MVMicrophone.Instance!.StartMicrophone();
        var panel = _popups.Screen.AddChild<RecordingControlPanel>();
        panel.Dialog.Show();
        panel.OverrideStateToRecording();
        panel.RecordingMeter.StartTimer(maxTime: 60);
        string sign = Localisation.GetText("recordingNow");
        App.WaitFor(sign);
        device.IsPluggedIn = false;
        App.WaitFor(Localisation.GetText("voiceMicrophoneGone"));
        // Checked without waiting: once the loss is announced, the sign must not be there beside
        // it.
        Assert.Null(App.Find(sign));
        device.IsPluggedIn = true;
        App.WaitFor(sign);
    }

    [Fact]
    public void WhoeverPresentsSlidesIsToldThatNobodyHearsThem()
    {
        var device = Listener.AddTo(App.World).Microphone;
        MVMicrophone.Instance!.StartMicrophone();
        var strip = _popups.Screen.AddChild<SlidesRecordingUI>();
        strip.Dialog.Show();
        strip.StartTimer(maxTime: 60);
        // The strip shows the time where the panel has its sign, so the 60 seconds of the timer
        // are what must return when the device does.
        string time = Localisation.GetText("voiceTimerOf").Replace("{time}", "1:00");
        App.WaitFor(time);
        device.IsPluggedIn = false;
        App.WaitFor(Localisation.GetText("voiceMicrophoneGone"));
        device.IsPluggedIn = true;
        App.WaitFor(time);
    }

    [Fact]
    public void ACountdownWaitsWhileTheExperiencePausesAndCallsBackOnce()
    {
        var countdown = _popups.Screen.AddChild<CountdownUI>();
        var heard = new List<string>();
        countdown.StartCountdown(onComplete: () => heard.Add("first"));
        // Comes while the first countdown runs and is ignored: it neither starts it anew nor has
        // its callback called.
        countdown.StartCountdown(onComplete: () => heard.Add("second"));
        App.Run(1.5);
        PauseControl.SetHard(true);
        App.Run(10);
        // 1.5 seconds are over, so the count is at 2, and ten seconds of hard pause leave it
        // there.
        Assert.Equal(2, countdown.Count);
        PauseControl.SetHard(false);
        // 1.5 + 1.4 = 2.9 seconds without the pause, just short of the end; the next 0.2 go past
        // it.
        App.Run(1.4);
        Assert.Empty(heard);
        App.Run(0.2);
        Assert.Equal(["first"], heard);

        Keys.HideCountdown.Set(true);
        // With the countdown hidden the callback comes within this call, before any frame.
        // Stopping afterwards neither takes it back nor repeats it.
        countdown.StartCountdown(onComplete: () => heard.Add("at once"));
        countdown.StopCountdown();
        Assert.Equal(["first", "at once"], heard);
    }
}

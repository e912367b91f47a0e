/*
 * Shows the recording panel, a countdown and a list of reminders, and joins the panel to speech
 * recognition. The steps call the panel directly; its OnStateChange then reaches Follow, which
 * starts or stops the listening and the timer. So the steps never handle recognition themselves.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneBrowser.Voice;
using Mirevo.UI.Recording;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.SceneBrowser.Practice;

public sealed class RecordingScene : PracticeScene
{
    /// <summary>
    /// Length handed to the timer of the recording meter.
    /// </summary>
    private const float Seconds = 120;

    private SpeechRecognitionManager _speech = null!;
    private RecordingControlPanel _panel = null!;
    private CountdownUI _countdown = null!;
    private ReminderPanelUI _reminders = null!;

    public override string Name => "recording-panel";

    public override string About => "The panel for a spoken answer, a countdown before the faces, and what to mention.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("New answer", Begin),
        new("Setting up", () => _panel.SetToSetupState()),
        new("Set up", () => _panel.ClearSetupState()),
        new("Recording", () => _panel.OverrideStateToRecording()),
        new("Stopped", () => _panel.StopRecording()),
        new("Countdown", () => _countdown.StartCountdown()),
        new("Show reminders", () => _reminders.Show()),
        new("Hide reminders", () => _reminders.Hide()),
    ];

    private protected override void AddControls(SceneObject managers)
    {
        Speech.Connect(managers.World);
        var recorder = AudioRecorder.Of(managers.World);
        // Where the computer cannot record, Samuel's recorded greeting takes the place of the
        // microphone, so the scene also works without one. This happens before the microphone and
        // recognition components are added.
        if (!recorder.CanRecord(""))
            recorder.Replace(new FileMicrophone(managers.World.Clock, Guests.Line("samuel_greeting")));
        managers.Add<MVMicrophone>();
        _speech = managers.Add<SpeechRecognitionManager>();

        _panel = Stage.AddChild<RecordingControlPanel>();
        (_panel.Heading, _panel.InstructionText.Value) = ("Your answer to David", "Tell us about a time you changed your mind.");
        // Subscribed before Begin, so that changes of state during the first setup arrive too.
        _panel.OnStateChange += Follow;
        _countdown = Stage.AddChild<CountdownUI>();
        _reminders = Stage.AddChild<ReminderPanelUI>();
        _reminders.Populate("You wanted to mention\nwhat you thought first\nwho or what changed it\nwhat you did then");
        Begin();
    }

    /// <summary>
    /// Serves both the start of the scene and the step New answer, so it has to work on a panel in
    /// whatever state the other steps left.
    /// </summary>
    private void Begin()
    {
        _panel.Setup(immediateRecordingStart: false, hideRecordingButton: false, skipCountdown: false);
        _panel.Dialog.Show();
    }

    private void Follow(RecordingControlPanel.States state)
    {
        if (state == RecordingControlPanel.States.Recording)
        {
            // Not awaited: the timer starts at once, even if listening takes a moment to begin.
            _speech.StartListeningAsync().Forget("Listening");
            _panel.RecordingMeter.StartTimer(Seconds);
        }
        else if (_panel.RecordingMeter.IsTiming)
        {
            _speech.StopListening();
            _panel.RecordingMeter.StopTimer();
        }
    }
}

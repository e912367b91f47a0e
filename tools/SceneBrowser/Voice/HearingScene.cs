/*
 * Shows speech recognition at work: the learner speaks and the recognised words appear on a panel.
 * BuildParts connects the speech services, gives the recorder a file to read from where it cannot
 * record, then creates the recogniser, the player, the meter and the Transcript that the steps
 * rely on. Listen and Stop drive the recogniser and the meter together, while PlayBack hands the
 * recogniser's recording to the player. Transcript receives phrases through events, but reads the
 * state and the voice level anew in Update.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.People;
using Mirevo.UI.Recording;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.SceneBrowser.Voice;

public sealed class HearingScene : ApplicationScene
{
    private RecordingMeterUI _meter = null!;
    private AudioSource _player = null!;
    private SpeechRecognitionManager _speech = null!;

    public override string Name => "hearing";

    public override string About => "What the learner says, word by word. Without a microphone, a recorded line takes its place.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Listen", Listen),
        new("Stop", Stop),
        new("Play it back", PlayBack),
    ];

    protected override void BuildParts(World world)
    {
        Speech.Connect(world);
        AddBackdrop();
        var recorder = AudioRecorder.Of(world);
        if (!recorder.CanRecord(""))
            recorder.Replace(new FileMicrophone(world.Clock, Guests.Line("samuel_greeting")));
        var objects = new SceneObject("Managers");
        objects.Add<MVMicrophone>();
        _speech = objects.Add<SpeechRecognitionManager>();
        _player = objects.Add<AudioSource>();

        var canvas = new SceneObject("Screen").Add<Canvas>();
        var panel = canvas.AddPanel(Surface.Panel, spacing: Space.Normal).Sized(640).Pin(Anchor.Top, y: 96);
        panel.AddText("Say something", TypeStyle.Title);
        var text = panel.AddText("", TypeStyle.Caption).Sized(height: 104);
        text.IsLiteral = true;
        _meter = panel.AddChild<RecordingMeterUI>();
        // Transcript subscribes to _speech and reads MVMicrophone.Instance in Update, so both
        // components have to be added before it.
        canvas.Object.Add(new Transcript(_speech, text, panel.AddText("", TypeStyle.Small, Palette.TextSoft)));
    }

    private void Listen()
    {
        // Nothing waits for this task, so the meter's timer starts without waiting for the
        // listening to end.
        _speech.StartListeningAsync().Forget("Listening");
        _meter.StartTimer(60);
    }

    private void Stop()
    {
        _speech.StopListening();
        _meter.StopTimer();
    }

    private void PlayBack()
    {
        _player.Clip = _speech.AudioRecording;
        _player.Play();
    }

    /// <summary>Shows phrases as they come, and for developers who listens to them.</summary>
    private sealed class Transcript(SpeechRecognitionManager speech, Text text, Text state) : Component
    {
        /// <summary>
        /// Holds the finished phrases, joined by spaces. No step clears it, so a second Listen
        /// carries on the same transcript.
        /// </summary>
        private string _said = "";

        protected override void OnEnable()
        {
            speech.PhraseSaidEvent += ShowUnfinished;
            speech.PhraseProcessedEvent += Keep;
        }

        protected override void Update()
        {
            string listeners = speech.ListenersCount == 0 ? "Not listening" : $"Listening ({speech.ListenersCount})";
            state.Value = $"{listeners}, {speech.State}, voice level {MVMicrophone.Instance!.PeakMicLevel:0.##}";
        }

        protected override void OnDisable()
        {
            // Mirrors OnEnable; without it, enabling the component again would subscribe twice and
            // Keep would add each phrase two times.
            speech.PhraseSaidEvent -= ShowUnfinished;
            speech.PhraseProcessedEvent -= Keep;
        }

        /// <summary>
        /// Leaves _said alone, so the next partial result replaces this one instead of piling up
        /// behind it.
        /// </summary>
        private void ShowUnfinished(string words) => text.Value = $"{_said} {words}…".Trim();

        /// <summary>
        /// Trim removes the leading space of the first phrase: "" and "Hello" give "Hello", then
        /// "there" gives "Hello there".
        /// </summary>
        private void Keep(string phrase)
        {
            _said = $"{_said} {phrase}".Trim();
            text.Value = _said;
        }
    }
}

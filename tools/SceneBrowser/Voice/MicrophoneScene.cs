/*
 * Measures how loudly the learner speaks and plays the recording back. BuildParts gives the
 * recorder a file to read from where it cannot record, then adds the microphone and a LevelView
 * that reads it in Update. PlayBack ends the listening before it takes the clip, so the player
 * gets the recording as it stands at that moment.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Hosting;
using Mirevo.Voice.Recording;

namespace Mirevo.SceneBrowser.Voice;

public sealed class MicrophoneScene : ApplicationScene
{
    /// <summary>
    /// Null until BuildParts has run. The Listen step looks it up when pressed, so the list of
    /// steps may be made earlier.
    /// </summary>
    private MVMicrophone _microphone = null!;
    private AudioSource _player = null!;

    public override string Name => "microphone";

    public override string About => "How loud the learner speaks. Without a microphone, a recorded line takes its place.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Listen", () => _microphone.StartMicrophone()),
        new("Play it back", PlayBack),
    ];

    protected override void BuildParts(World world)
    {
        var recorder = AudioRecorder.Of(world);
        if (!recorder.CanRecord(""))
            recorder.Replace(new FileMicrophone(world.Clock, LoadLine()));
        var objects = new SceneObject("Microphone");
        _microphone = objects.Add<MVMicrophone>();
        _player = objects.Add<AudioSource>();

        var canvas = new SceneObject("Screen").Add<Canvas>();
        canvas.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        var panel = canvas.AddPanel(Surface.Panel, spacing: Space.Normal).Sized(480).Pin(Anchor.Top, y: 160);
        panel.AddText("Say a few words", TypeStyle.Title);
        // Read after the possible replacement above, so the panel names the devices of the
        // recorder that is really in use.
        panel.AddText(string.Join(", ", recorder.Devices), colour: Palette.TextSoft);
        var meter = panel.AddChild<LevelMeter>();
        canvas.Object.Add(new LevelView(_microphone, meter, panel.AddText("")));
    }

    private static AudioClip LoadLine()
    {
        var line = AudioFile.Load(ContentFolder.PathOf("speech/samuel_greeting.wav"));
        line.Name = "A recorded line";
        return line;
    }

    private void PlayBack()
    {
        // Listen can be pressed several times, so a single End may not be enough; the loop goes on
        // until no listener is left.
        while (_microphone.ListenersCount > 0)
            _microphone.End();
        _player.Clip = _microphone.RecordingClip;
        _player.Play();
    }

    /// <summary>Shows what the microphone measures.</summary>
    private sealed class LevelView(MVMicrophone microphone, LevelMeter meter, Text times) : Component
    {
        /// <summary>
        /// No real count of seconds equals -1, so the first Update fills in the text even at 0 s.
        /// </summary>
        private int _seconds = -1;

        /// <summary>
        /// The level is logarithmic: a peak of 200 gives 1, 20 gives 0.75 and 2 gives 0.5. The
        /// lower limit of 1e-4 keeps silence at about 0, where the logarithm of zero would be minus
        /// infinity.
        /// </summary>
        protected override void Update()
        {
            // Ears hear relations: half the bars stand for a tenth of the volume.
            meter.Level = 1 + MathF.Log10(MathF.Max(microphone.PeakMicLevel / 200, 1e-4f)) / 4;
            // The cast drops the fraction, so 2.9 counts as 2. The text, including the time of
            // speech, is therefore rebuilt once the whole second changes and not in each Update.
            int seconds = (int)microphone.TimeListening;
            if (seconds == _seconds)
                return;
            _seconds = seconds;
            times.Value = $"{microphone.TimeSpeaking:0} s of speech in {seconds} s";
        }
    }
}

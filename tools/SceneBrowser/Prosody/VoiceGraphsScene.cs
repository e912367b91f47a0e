/*
 * Draws pitch and loudness live while somebody speaks. BuildParts subscribes Show to the detector,
 * and from then on each detection adds points to both graphs and renews the figures above them.
 * Begin empties the graphs and notes the clock before tracking starts; End stops tracking first,
 * then closes the graphs and joins their summaries. All times in the graphs count from _start.
 */
using Mirevo.Analysis.Trackers;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.SceneBrowser.People;
using Mirevo.Voice.Recording;

namespace Mirevo.SceneBrowser.Prosody;

public sealed class VoiceGraphsScene : ApplicationScene
{
    private const float GraphHeight = 160;

    private PitchDetection _detector = null!;
    private PitchGraph _pitch = null!;
    private VolumeGraph _volume = null!;
    private Text _figures = null!;
    private Text _summary = null!;
    private double _start;

    public override string Name => "voice-graphs";

    public override string About => "How high and how loud you speak, while you do. Without a microphone, a recorded line takes its place.";

    public override IReadOnlyList<DemoStep> Steps => [new("Speak", Begin), new("Stop", End)];

    protected override void BuildParts(World world)
    {
        var recorder = AudioRecorder.Of(world);
        if (!recorder.CanRecord(""))
            recorder.Replace(new FileMicrophone(world.Clock, Guests.Line("samuel_greeting")));
        var objects = new SceneObject("Microphone");
        objects.Add<MVMicrophone>();
        _detector = objects.Add<PitchDetection>();
        _detector.OnPitchDetected += Show;
        var panel = ProsodyPage.Add("Say a few words");
        _figures = panel.AddText("", TypeStyle.Number, Palette.Accent);
        _pitch = ProsodyPage.AddGraph<PitchGraph>(panel, GraphHeight);
        _volume = ProsodyPage.AddGraph<VolumeGraph>(panel, GraphHeight);
        _summary = panel.AddText("", colour: Palette.TextSoft);
    }

    private void Begin()
    {
        _pitch.Reset();
        _volume.ResetGraph();
        // Set before tracking starts, because Show subtracts it from the clock to get seconds
        // within the take.
        _start = World.Current.Clock.Time;
        _detector.StartTracking();
    }

    private void End()
    {
        _detector.StopTracking();
        _pitch.FinalizeGraph();
        _volume.FinalGraph();
        // Read only after both graphs are closed: the volume graph writes its summary in
        // FinalGraph and has an empty one until then.
        _summary.Value = $"{_pitch.Summary}\n{_volume.Summary}";
    }

    private void Show(IReadOnlyList<float> pitches, float decibels)
    {
        float time = (float)(World.Current.Clock.Time - _start);
        // All pitches of one detection get the same time and loudness.
        _pitch.Plot(pitches.Select(pitch => new VoiceSample(time, pitch, decibels)));
        _volume.Update(time, decibels);
        // Zero means no pitch. Left in, it would pull the average down and make the logarithm in
        // NoteOf minus infinity. If nothing is voiced, the last figures stay on the panel. As an
        // example of the note, 220 Hz is one octave below 440 and gives 69 - 12 = 57.
        float[] voiced = [.. pitches.Where(static pitch => pitch > 0)];
        if (voiced.Length > 0)
            _figures.Value = $"{voiced.Average():0} Hz (note {voiced.Average(NoteOf):0}), {decibels:0} dB";
    }

    /// <summary>As instruments count them: 69 is the A by which they are tuned.</summary>
    private static float NoteOf(float pitch) => MathF.Round(69 + 12 * MathF.Log2(pitch / 440));
}

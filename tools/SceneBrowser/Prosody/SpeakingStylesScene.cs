/*
 * Records one sentence in three styles and draws a pitch graph for each, so that the takes can be
 * compared. BuildParts makes a graph and a text per style and keeps them in _takes. Each step
 * calls Toggle, which ends a running take through Finish and may then start another. _current
 * names the style being recorded and is null between takes, while _clip is what the microphone
 * records into. Nothing is plotted until a take has ended.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.SceneBrowser.People;
using Mirevo.Voice.Recording;

namespace Mirevo.SceneBrowser.Prosody;

public sealed class SpeakingStylesScene : ApplicationScene
{
    private const int Seconds = 15;
    private const float GraphHeight = 96;

    private static readonly string[] _styles = ["Normal", "Monotonous", "Expressive"];

    private readonly Dictionary<string, (PitchGraph Graph, Text Summary)> _takes = [];
    private MVMicrophone _microphone = null!;
    private AudioClip? _clip;
    private string? _current;

    public override string Name => "speaking-styles";

    public override string About => "The same sentence said in three ways: a press begins, another one ends and shows how high it was.";

    public override IReadOnlyList<DemoStep> Steps => [.. _styles.Select(style => new DemoStep(style, () => Toggle(style)))];

    protected override void BuildParts(World world)
    {
        var recorder = AudioRecorder.Of(world);
        if (!recorder.CanRecord(""))
            recorder.Replace(new FileMicrophone(world.Clock, Guests.Line("samuel_greeting")));
        _microphone = new SceneObject("Microphone").Add<MVMicrophone>();
        var panel = ProsodyPage.Add("One sentence, three ways");
        foreach (string style in _styles)
        {
            var summary = panel.AddText(style, TypeStyle.Label);
            _takes[style] = (ProsodyPage.AddGraph<PitchGraph>(panel, GraphHeight), summary);
        }
    }

    private void Toggle(string style)
    {
        // Finish clears _current, so the old value is kept here: a second press on the same style
        // only stops, a press on another style stops that take and starts its own.
        string? before = _current;
        if (before is not null)
            Finish(before);
        if (before == style)
            return;
        _current = style;
        _takes[style].Summary.Value = $"{style}: speak now";
        _clip = _microphone.StartMicrophoneWithCustomSettings(_microphone.Device, loop: false, Seconds, frequency: 16000);
    }

    private void Finish(string style)
    {
        _current = null;
        // Asked for before the microphone is ended. Two seconds at 16000 Hz give 32000 samples,
        // and the unused rest of the 15-second clip stays out of the graph.
        int length = _microphone.GetCapturePosition();
        _microphone.EndMicrophone(_microphone.Device);
        // With nothing captured, the graph of the earlier take stays as it was.
        if (_clip is null || length == 0)
            return;
        float[] said = new float[length];
        _clip.Read(said);
        var (graph, summary) = _takes[style];
        graph.Reset();
        // The rate has to equal the frequency asked for in Toggle, or times and pitches come out
        // scaled.
        graph.Plot(VoiceSample.Analyse(new AudioClip(style, said, channels: 1, rate: 16000)));
        graph.FinalizeGraph();
        summary.Value = $"{style}: {graph.Summary}";
    }
}

/*
 * Puts up the slide on which a sentence is read aloud beside its voice graph, and works it from
 * the steps. BuildParts adds the microphone, the detectors and the analysis manager, loads the
 * texts and then instantiates the slide. Begin and Stop each address two receivers: the analysis
 * manager, and the script target that is found by ID. Clear goes to the script target alone, so it
 * leaves a running analysis as it is.
 */
using Mirevo.Activities.VoiceTutorial;
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Trackers;
using Mirevo.Analysis.Visualisers;
using Mirevo.Core;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.SceneBrowser.People;
using Mirevo.Voice.Recording;

namespace Mirevo.SceneBrowser.Prosody;

public sealed class VoiceSlideScene : ApplicationScene
{
    /// <summary>
    /// Shared by the analysis config, the term source, the key under courseMenu, the take in the
    /// template and the lookup in Command. They have to agree, so change it only here.
    /// </summary>
    private const string ID = "Visualiser";

    private static readonly AnalysisUIConfig _config = new() { ID = ID, UseProsody = true };

    public override string Name => "voice-slide";

    public override string About => "The graph and the spectrum beside a sentence to read. The first take sets the scale.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("First take", static () => Begin(Slide_VolumeVisualiserCombo.CommandStartCalibrate)),
        new("Another take", static () => Begin(Slide_VolumeVisualiserCombo.CommandStart)),
        new("Stop", Stop),
        new("Clear", static () => Command(Slide_VolumeVisualiserCombo.CommandClear)),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        var recorder = AudioRecorder.Of(world);
        if (!recorder.CanRecord(""))
            recorder.Replace(new FileMicrophone(world.Clock, Guests.Line("samuel_greeting")));
        var managers = new SceneObject("Managers");
        managers.Add<MVMicrophone>();
        managers.Add(new VolumeDetector { Enabled = false });
        managers.Add<PitchDetection>();
        managers.Add<PerformanceAnalysisManager>();
        var terms = new TermSource(ID);
        terms.Add("en", new Dictionary<string, string>
        {
            ["sentence"] = "Good evening. The soup is hot, and there is a chair for everybody.",
            [$"courseMenu/{ID}"] = "Your voice",
        });
        // Loaded before the slide is instantiated, since the template refers to the term
        // "sentence".
        Localisation.LoadLocalisationFromScenario(terms);
        var screen = new SceneObject("Screen").Add<Canvas>();
        new VoiceSlideTemplate { Term = "sentence", Takes = [ID] }.Instantiate(screen.Object);
    }

    /// <summary>
    /// Both kinds of take start the same analysis with the same config; only the command to the
    /// slide tells a calibrating take from an ordinary one.
    /// </summary>
    private static void Begin(string command)
    {
        PerformanceAnalysisManager.Instance!.CallAnalysisAction(AnalysisActionType.Start, _config);
        Command(command);
    }

    private static void Stop()
    {
        PerformanceAnalysisManager.Instance!.CallAnalysisAction(AnalysisActionType.Stop);
        Command(Slide_VolumeVisualiserCombo.CommandStop);
    }

    /// <summary>
    /// Looks the target up at each call. If none goes by this ID, the call throws a null reference
    /// exception.
    /// </summary>
    private static void Command(string command) => ScriptTarget.Find(ID)!.SetCommand(command);
}

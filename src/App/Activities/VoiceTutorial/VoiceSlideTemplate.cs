using Mirevo.Analysis.Visualisers;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using SkiaSharp;

namespace Mirevo.Activities.VoiceTutorial;

/// <summary>
/// A sentence to read, and below it how loud the learner's voice is. It stays from step to step: each take is a line on the
/// same scale, and a script target of its own.
/// </summary>
public sealed class VoiceSlideTemplate : StepTemplate
{
    private const float Width = 280;
    private const float GraphHeight = 104;
    private const float SpectrumHeight = 24;

    /// <summary>Room above the first take for louder ones, as a share of it.</summary>
    private const float Headroom = 2.4f;

    /// <summary>Speech seldom fills more than a tenth of what a microphone can take.</summary>
    private const float Scale = 4;

    private static readonly SKColor[] _colours = [Palette.TextSoft, Palette.Accent, Palette.Good];

    /// <summary>The sentence.</summary>
    public string Term { get; set; } = "";

    /// <summary>The script targets of the takes. Below "courseMenu", each has a term with its name.</summary>
    public List<string> Takes { get; set; } = [];

    public override IEnumerable<string> Terms => [Term, .. Takes.Select(TermOf)];

    public override void Build(SceneObject root)
    {
        root.Add<VoiceSlide>();
        var panel = root.Box().AddPanel(Surface.Strip, new Edges(Space.Normal, Space.Small), Space.Small).Sized(Width)
            .Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY);
        panel.AddText(Localisation.GetText(Term), TypeStyle.Heading);
        var graph = panel.AddRow(Space.Tiny).Sized(height: GraphHeight);
        var words = graph.AddColumn().Sized(height: GraphHeight);
        words.AddText(Localisation.GetText("voiceSlide/loud"), TypeStyle.Small, Palette.TextSoft);
        words.AddSpace();
        words.AddText(Localisation.GetText("voiceSlide/quiet"), TypeStyle.Small, Palette.TextSoft);
        var graphs = graph.AddChild<Box>("Graphs").Grow().Sized(height: GraphHeight);
        // PERF: they change all the time, and their groups spare the rest of the panel from being painted with them.
        graphs.Object.Add<Group>();
        var spectrum = panel.AddChild<Group>("Spectrum").Sized(height: SpectrumHeight).AddChild<AudioFFTVisualiserUI>().Fill();
        spectrum.ValuesToTexture.Colour = Palette.Track;
        for (int i = 0; i < Takes.Count; i++)
            AddTake(graphs, spectrum, i);
        var legend = panel.AddRow(Space.Normal);
        for (int i = 0; i < Takes.Count; i++)
            legend.AddText(Localisation.GetText(TermOf(Takes[i])), TypeStyle.Tag, _colours[i % _colours.Length]);
    }

    private static string TermOf(string take) => $"courseMenu/{take}";

    private void AddTake(Box graphs, AudioFFTVisualiserUI spectrum, int number)
    {
        var graph = graphs.AddChild<AudioVisualiserUI>(Takes[number]).Fill();
        (graph.InputScale, graph.CalibrationMargin) = (Scale, Headroom);
        graph.ValuesToTexture.Colour = _colours[number % _colours.Length];
        graph.HasGround = number == 0;
        graph.BandColour = _colours[0]; // It is as high as the first take, which the others should leave behind.
        graph.Object.Add(new Slide_VolumeVisualiserCombo { VolumeVisualiserUI = graph, FFTVisualiserUI = spectrum });
    }
}

/// <summary>Keeps the lines that are there: a second slide gives way to the first.</summary>
public sealed class VoiceSlide : Controller
{
    protected override void OnStart()
    {
        if (World.Scenes.Find<VoiceSlide>() != this)
            Object.Destroy();
    }
}

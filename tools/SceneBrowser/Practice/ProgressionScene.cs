/*
 * Shows the buttons for going back, pausing and going on, and writes the last request to the top
 * of the screen. The requests travel through members of ProgressionControls itself, so a step can
 * raise one without touching a button. Nothing is written before the step Listen has subscribed
 * Show, nor after UnsubscribeAll.
 */
using Mirevo.Dialogs.Speaking;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.StepGraph.Shortcuts;

namespace Mirevo.SceneBrowser.Practice;

public sealed class ProgressionScene : PracticeScene
{
    private Text _heard = null!;

    public override string Name => "progression";

    public override string About => "Buttons to go back, pause and go on, while something listens to them.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Listen", () => ProgressionControls.OnProgressionUserRequest += Show),
        new("Go on", static () => ProgressionControls.GenerateEvent(ControlEvent.FastForward)),
        new("Nobody listens", ProgressionControls.UnsubscribeAll),
    ];

    private protected override void AddControls(SceneObject managers)
    {
        _heard = Stage.AddText("", TypeStyle.Title).Pin(Anchor.Top, y: Metrics.MarginY);
        var steps = new SceneObject("Steps", Stage.Object);
        steps.Add<Box>().Fill();
        var sequencer = steps.Add<StepSequencer>();
        sequencer.ClearStackAndPlay(MakeGraph("Menu"), "");
        // Unit lies on top of Menu, so the stack holds two graphs.
        sequencer.PushStackAndPlay(MakeGraph("Unit"));
        Stage.AddChild<ProgressionControls>().Fill();
    }

    private static MVNodeGraph MakeGraph(string name)
    {
        var graph = new MVNodeGraph(name);
        // The start leads straight into a pause of practically endless length, which keeps the
        // graph from running out while somebody tries the buttons.
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("wait", new PauseNode { Duration = float.MaxValue }));
        return graph;
    }

    private void Show(ControlEvent control) => _heard.Value = $"{control}";
}

/*
 * Plays any unit directly, with one step for each unit in the manifest. Play starts the
 * application if no sequencer exists, waits until it has a graph, then replaces that graph with a
 * short one that fades in, launches the unit and resets.
 */
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.SceneBrowser.Sessions;

public sealed class PlayScene : ApplicationScene
{
    public override string Name => "play";

    public override string About => "Any unit at once, without menus and questions.";

    /// <summary>
    /// The manifest is read again at each access to this property. World.Current is looked up when
    /// a step runs, not when the list is made.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. ScenarioManifest.Load(ContentFolder.Root).Units.Select(unit =>
            new DemoStep(unit.ID, () => Play(World.Current, unit.ID).Forget($"Playing {unit.ID}"))),
        new("Go on", () => UnitsScene.Press(Localisation.GetText("steps/continue"))),
    ];

    protected override void BuildParts(World world) => MeetingRoom.Enter();

    internal static async Task Play(World world, string unit)
    {
        if (StepSequencer.Instance is null)
            await UnitsScene.Start(world);
        while (StepSequencer.Instance?.CurrentGraph is null) // The application is still starting.
            await world.Tasks.Delay(1);
        // Only now is there a graph to abort. Playing earlier would let the start of the
        // application put its own graph over this one.
        StepSequencer.Instance!.AbortCurrentSequence();
        StepSequencer.Instance.ClearStackAndPlay(MakeGraph(unit), startNodeID: "");
    }

    private static MVNodeGraph MakeGraph(string unit)
    {
        var graph = new MVNodeGraph("Play");
        var light = graph.Add("light", new FadeNode { FadeMode = FadeNode.Mode.FadeIn });
        var launch = graph.Add("unit", new LaunchModuleNode { OverWriteLaunchSettings = true, ModuleID = unit });
        // The fade comes before the launch, so that the unit does not begin behind a dark screen.
        graph.Connect(graph.Add("start", new StartNode()), "exit", light);
        graph.Connect(light, "exit", launch);
        graph.Connect(launch, "exit", graph.Add("begin anew", new ResetNode()));
        return graph;
    }
}

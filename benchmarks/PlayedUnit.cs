using Mirevo.Core.Settings;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.Benchmarks;

/// <summary>The whole application in the middle of a unit, with three people who go from room to room.</summary>
internal sealed class PlayedUnit : IDisposable
{
    private const string Unit = "panel-interview";

    /// <summary>Long frames: what the application waits for passes by and is not counted.</summary>
    private const double FrameTime = 0.25;

    private static readonly string[] _rooms = ["auditorium.glb", "meeting_room.glb"];

    private readonly LaunchedApplication _application = new(new ManualTime());
    private int _changes;

    public PlayedUnit()
    {
        RunUntil(static () => AppSettings.Features.HasLocalBackend && StepSequencer.Instance?.CurrentStep is not null);
        Finish(LaunchedApplication.Choose(Unit));
        Finish(ScenarioManager.Instance!.CreateOrResumeSession());
    }

    /// <summary>Brings everybody to the other room, and runs until the next step.</summary>
    public void ChangeRoom()
    {
        var staging = new Staging
        {
            Scene = new AssetReference("rooms", _rooms[_changes++ % _rooms.Length]),
            CharacterEntries = ["Anna", "Samuel", "David"],
            StartDirectionsChoice = Staging.StartingDirectionChoice.Node,
        };
        var graph = new MVNodeGraph("scene");
        var change = new StagingNode { Staging = staging };
        var after = new PauseNode { Duration = 1000 };
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("change", change));
        graph.Connect(change, "exit", graph.Add("after", after));
        graph.Connect(after, "exit", graph.Add("end", new EndNode()));
        StepSequencer.Instance!.ClearStackAndPlay(graph, "");
        RunUntil(() => StepSequencer.Instance!.CurrentStep == after);
    }

    public void Dispose() => _application.Dispose();

    private void Finish(Task task) => RunUntil(() => task.IsCompleted);

    private void RunUntil(Func<bool> condition)
    {
        while (!condition())
            _application.RunFrame(FrameTime);
    }
}

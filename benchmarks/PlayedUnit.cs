using Mirevo.Backend;
using Mirevo.Core;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.Sessions.Steps;
using Mirevo.UI;

namespace Mirevo.Benchmarks;

/// <summary>The whole application in the middle of a unit, with three people who go from room to room.</summary>
internal sealed class PlayedUnit : IDisposable
{
    private const string Unit = "panel-interview";

    /// <summary>Long frames: what the application waits for passes by and is not counted.</summary>
    private const double FrameTime = 0.25;

    private static readonly string[] _rooms = ["auditorium.glb", "meeting_room.glb"];

    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-bench-").FullName;
    private readonly ManualTime _time = new();
    private readonly Host _host;
    private int _changes;

    public PlayedUnit()
    {
        Log.Sink = static _ => { };
        _host = new Host(new WindowOptions { Offscreen = true }, _time);
        var folders = ApplicationFolders.Below(_folder);
        ApplicationCore.AddTo(_host.World, folders, new LaunchContext { Arguments = [] });
        _host.World.Services.Add(new LocalBackend(folders));
        _host.World.Services.Add<IErrorScreen>(new ErrorDialogs());
        _host.World.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
        RunUntil(static () => AppSettings.Features.HasLocalBackend && StepSequencer.Instance?.CurrentStep is not null);
        Finish(AddressablesManager.Current.LoadCatalogAsync());
        var unit = ScenarioManager.Instance!.GetUnitInfoByID(Unit)!;
        Finish(AddressablesManager.Current.DownloadForPlayAsync(unit));
        Finish(AddressablesManager.Current.LoadForPlayAsync(unit));
        ScenarioManager.Instance!.SetLaunchSettings(unit, null, null);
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

    public void Dispose()
    {
        _host.Dispose();
        Log.Sink = null;
        Directory.Delete(_folder, recursive: true);
    }

    private void Finish(Task task) => RunUntil(() => task.IsCompleted);

    private void RunUntil(Func<bool> condition)
    {
        while (!condition())
        {
            _time.Advance(FrameTime);
            _host.RunFrame();
        }
    }
}

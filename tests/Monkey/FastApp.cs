using System.Diagnostics;
using System.Globalization;
using Mirevo.Backend;
using Mirevo.Core;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Input;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.Sessions;
using Mirevo.UI;

namespace Mirevo.Monkey;

/// <summary>The whole application without a window, whose time runs as fast as the computer can.</summary>
internal sealed class FastApp : IDisposable
{
    /// <summary>Seconds that a frame takes on a good computer.</summary>
    public const double UsualFrame = 1 / 20.0;

    private readonly ManualTime _time = new();
    private readonly Stopwatch _watch = Stopwatch.StartNew();
    private readonly Diary _diary;
    private readonly bool _speaks;

    /// <summary>Milliseconds that a frame takes at least, so that background work keeps up.</summary>
    private readonly int _pace;

    private string _folder = MakeFolder();
    private double _playedBefore;

    /// <param name="speaks">There is a microphone from the start, and somebody speaks.</param>
    public FastApp(Diary diary, bool speaks)
    {
        (_diary, _speaks, _pace) = (diary, speaks, speaks ? 4 : 1);
        Start();
    }

    /// <summary>The learner sees an error.</summary>
    public event Action<ErrorPopup>? ErrorShown;

    public event Action? UnitStarts;

    public World World { get; private set; } = null!;

    public Hands Hands { get; private set; } = null!;

    public Voice Microphone { get; private set; } = null!;

    public LocalBackend Backend { get; private set; } = null!;

    /// <summary>What the backend keeps.</summary>
    public string Database => Path.Combine(ApplicationFolders.Below(_folder).PersistentData, "services", "mirevo.db");

    /// <summary>Counts from the next start on.</summary>
    public string Language { get; set; } = "en";

    /// <summary>As in a school: nobody plays who has not signed in. Counts from the next start on.</summary>
    public bool AsksForCode { get; set; }

    /// <summary>How long learners stay signed in on the next new computer.</summary>
    public string Usage { get; set; } = "personal";

    /// <summary>Seconds.</summary>
    public double FrameTime { get; set; } = UsualFrame;

    /// <summary>Seconds, over all starts.</summary>
    public double Played => _playedBefore + World.Clock.UnscaledTime;

    public void RunFrame(double seconds)
    {
        double start = _watch.Elapsed.TotalMilliseconds;
        _time.Advance(seconds);
        World.RunFrame();
        if (_watch.Elapsed.TotalMilliseconds - start < _pace)
            Thread.Sleep(_pace);
    }

    public void RunFrame() => RunFrame(FrameTime);

    public void Run(double seconds)
    {
        for (double end = World.Clock.UnscaledTime + seconds - 1e-6; World.Clock.UnscaledTime < end && !World.IsQuitting;)
            RunFrame();
    }

    /// <summary>Ends the application and starts it again, as a new process would.</summary>
    /// <param name="isNew">On another computer, where nobody has played.</param>
    public void Restart(bool isNew = false)
    {
        _playedBefore = Played;
        World.Dispose();
        if (isNew)
        {
            Directory.Delete(_folder, recursive: true);
            _folder = MakeFolder();
        }
        Start();
    }

    public void Dispose()
    {
        World.Dispose();
        Log.Sink = null;
        Directory.Delete(_folder, recursive: true);
    }

    private static string MakeFolder() => Directory.CreateTempSubdirectory("mirevo-monkey-").FullName;

    private void Start()
    {
        Log.Sink = _diary.Read;
        World = new World(_time) { StopsOnErrors = false };
        var folders = ApplicationFolders.Below(_folder);
        Hands = new Hands(World.Services.Add(new InputState(World)), RunFrame);
        Microphone = new Voice(World.Clock) { IsPluggedIn = _speaks };
        World.Services.Add(new AudioRecorder(World, Microphone));
        ApplicationCore.AddTo(World, folders, new LaunchContext { Arguments = AsksForCode ? ["deploymentOption=localhost-class"] : [] });
        World.Services.Add(Backend = new LocalBackend(folders));
        World.Services.Add<IErrorScreen>(new ErrorScreen(popup => ErrorShown?.Invoke(popup)));
        World.Services.Add<ILoadingScreen>(new LoadingDialogs());
        CultureInfo.CurrentUICulture = new CultureInfo(Language); // As the computer has it, whatever becomes of the settings.
        Keys.UsageMode.Set(Usage, Layer.Persistent); // What is stored there counts.
        EventsManager.Subscribe<UnitStartsEvent>(_ => UnitStarts?.Invoke());
        World.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
        Run(5);
    }

    private sealed class ErrorScreen(Action<ErrorPopup> tell) : IErrorScreen
    {
        private readonly ErrorDialogs _dialogs = new();

        public void Show(ErrorPopup popup)
        {
            tell(popup);
            _dialogs.Show(popup);
        }
    }
}

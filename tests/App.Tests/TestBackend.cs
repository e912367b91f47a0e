using Mirevo.LocalServices;

namespace Mirevo.App.Tests;

/// <summary>The local services with empty data of their own, which the running application talks to.</summary>
public sealed class TestBackend : IDisposable
{
    private readonly TestApp _app;
    private readonly LocalServerOptions _options;
    private LocalServer _server;
    private readonly List<string> _log = [];

    /// <param name="contentFolder">Units to offer, if any.</param>
    public TestBackend(TestApp app, string? contentFolder = null)
    {
        _app = app;
        _options = new LocalServerOptions
        {
            DataFolder = Path.Combine(app.Folder, "services"),
            ContentFolder = contentFolder ?? Path.Combine(app.Folder, "content"),
            Log = text =>
            {
                lock (_log)
                    _log.Add(text);
            },
        };
        _server = Finish(LocalServer.Start(_options));
        Connect();
    }

    public FaultPlan Faults => _server.Faults;

    /// <summary>What clients did so far.</summary>
    public List<string> Log
    {
        get
        {
            lock (_log)
                return [.. _log];
        }
    }

    /// <summary>Tells the application where the services are, anew after each start.</summary>
    public void Connect()
    {
        Keys.MirevoRegionalEndpoint.Set(_server.Address);
        Keys.MirevoRegionalApikey.Set("localhost");
        Keys.SpeechToTextHost.Set(_server.Address.Replace("http:", "ws:"));
        Keys.TextToSpeechHost.Set(_server.Address);
        Keys.TrackerHost.Set(_server.Address);
        Keys.TrackerToken.Set("localhost");
    }

    /// <summary>Runs frames until the task is done.</summary>
    public T Finish<T>(Task<T> task)
    {
        _app.RunUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>Ends the services in the middle of whatever they do, and starts them anew.</summary>
    public void Restart(Action whileGone)
    {
        Dispose();
        whileGone();
        _server = Finish(LocalServer.Start(_options));
        Connect();
    }

    public void Dispose()
    {
        var end = _server.DisposeAsync().AsTask();
        _app.RunUntil(() => end.IsCompleted);
    }
}

using Microsoft.Data.Sqlite;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.LocalServices.Speech;
using SQLitePCL;

namespace Mirevo.Backend;

/// <summary>The backend of this machine, which runs inside the application for deployment options that want it.</summary>
/// <param name="fetchesSpeechModel">A learner without a speech model gets one, beside whatever they do.</param>
public sealed class LocalBackend(ApplicationFolders folders, bool fetchesSpeechModel = false) : IDisposable
{
    /// <summary>Another one in each run: only this application may ask.</summary>
    private readonly string _key = Guid.NewGuid().ToString("N");

    private Task<LocalServer>? _starting;
    private LocalServer? _running;

    /// <summary>Why it did not start, as the last part of a term; null if it runs.</summary>
    public string? Trouble { get; private set; }

    /// <summary>The file that the learner should look at, and the line; null if there is none, or if they know.</summary>
    public (string File, long Line)? WrongSettings { get; private set; }

    /// <summary>It has just begun a new database, as the one before was damaged.</summary>
    public bool HasLostData { get; private set; }

    /// <summary>Whether people can say what was not recorded, and understand the learner. Others see to that if it does not run.</summary>
    public (bool Speaks, bool Hears) Speech => _running?.Speech ?? (true, true);

    /// <summary>What goes wrong with its next calls, for tests; null until it runs.</summary>
    public FaultPlan? Faults => _running?.Faults;

    /// <summary>Starts it, unless it runs, and points the application to it. Without it the application is offline.</summary>
    public async Task Connect()
    {
        try
        {
            _starting ??= Start(_key);
            var server = await _starting;
            (WrongSettings, HasLostData) = _running is null ? (server.WrongSettings, server.HasLostData) : (null, false);
            (_running, Trouble) = (server, null);
            Keys.MirevoRegionalApikey.Set(_key);
            // It took a free port: what the Persistent layer has may be that of an earlier start.
            Keys.MirevoRegionalEndpoint.Set(server.Address);
            AppSettings.Features.HasLocalBackend = true;
            Keys.ScreenReaderAddress.Set($"{server.Address}/reader");
            PointToSpeech(server);
            Keys.TrackerHost.Set(server.Address);
            Keys.TrackerToken.Set(_key);
            if (AppSettings.Persistent.DeviceSessionToken.Length == 0)
                AppSettings.Persistent.Content = [.. server.UnitIDs];
        }
        catch (Exception error) // Whatever it is, the learner can go on with what is here.
        {
            _starting = null;
            Trouble = IsDiskFull(error) ? "full" : "unreadable";
            Log.Error("Services", "The local services could not start", error);
        }
    }

    /// <summary>Who answers in free talks: a model at an address, or both empty for a script. Null if others do.</summary>
    public (string Model, string Address)? FindTalkPartner() => _running is null ? null : _running.LanguageModel ?? ("", "");

    /// <summary>Tells it who is here after <see cref="HasLostData"/>.</summary>
    /// <param name="user">Null if nobody is signed in.</param>
    public void Adopt(string? user, string name)
    {
        var device = AppSettings.Persistent;
        if (device.DeviceSessionToken.Length > 0)
            _running?.Adopt(device.AccountID, device.DeviceSessionToken, user, name, AppSettings.DeviceID);
    }

    // Ended in the background: requests that are on their way may need the thread that disposes.
    public void Dispose() => Task.Run(End).GetAwaiter().GetResult();

    private static bool IsDiskFull(Exception error) =>
        error is SqliteException { SqliteErrorCode: raw.SQLITE_FULL } || DiskSpace.IsUsedUp(error);

    /// <summary>It speaks and listens, too, unless the learner has access to the cloud service.</summary>
    private static void PointToSpeech(LocalServer server)
    {
        ConfigManager.Set($"{NetworkConnections.Service.TTS_OpenAI}/endpoint", $"{server.Address}/speech/openai");
        ConfigManager.Set($"{NetworkConnections.Service.TTS_OpenAI}/apikey", NetworkConnections.ApiKey(NetworkConnections.Service.Mirevo));
        if (server.HasCloudSpeech)
            return;
        Keys.SpeechToTextHost.Set(server.Address.Replace("http:", "ws:", StringComparison.Ordinal));
        Keys.TextToSpeechHost.Set(server.Address);
    }

    /// <summary>Also if it has only begun to start.</summary>
    private async Task End()
    {
        if (_starting is null)
            return;
        try
        {
            await (await _starting).DisposeAsync();
        }
        catch (Exception)
        {
            // It never ran, or ended badly: nobody needs it any longer.
        }
    }

    private Task<LocalServer> Start(string apiKey)
    {
        var write = Log.Sink; // Requests come on threads that have no sink of their own.
        var options = new LocalServerOptions
        {
            DataFolder = Path.Combine(folders.PersistentData, "services"),
            ContentFolder = ContentFolder.Root,
            ApiKey = apiKey,
            SpeechModel = fetchesSpeechModel ? ModelSource.Usual : null,
            Log = text => write?.Invoke(new LogLine(LogLevel.Info, "Services", text)),
        };
        return Task.Run(() => LocalServer.Start(options));
    }
}

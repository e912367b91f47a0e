/*
 * Sends events recorded offline from processes that are killed on the way, and checks that a local
 * HTTP listener receives each of them at least once. Every sender first records its events with
 * the connection off, then has child processes running Send killed on the same folder, and at last
 * sends the remainder from this process. The listener collects the subjects it finds in the
 * request bodies, and the test compares their number with what was recorded.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Text.RegularExpressions;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.Sessions.Reporting;

namespace Mirevo.App.Tests.Sessions.Reporting;

/// <summary>Processes of this program's own that send what was kept without a connection, until they are killed.</summary>
public sealed partial class KilledSenderTests : IDisposable
{
    private const int Events = 300;
    private const int Senders = 4;
    private const string Prefix = "MIREVO_SENDER_";

    private readonly HttpListener _backend = new();
    /// <summary>
    /// A random port makes it unlikely that two runs of the tests on one machine claim the same
    /// address.
    /// </summary>
    private readonly string _address = $"http://127.0.0.1:{Random.Shared.Next(20_000, 30_000)}/";
    /// <summary>
    /// Used as a set, so a batch that is sent again after a kill does not raise the count. It is
    /// concurrent because the listener writes while the senders read.
    /// </summary>
    private readonly ConcurrentDictionary<string, bool> _arrived = [];

    public KilledSenderTests()
    {
        _backend.Prefixes.Add(_address);
        _backend.Start();
        // Must follow Start, as the answering loop ends at once if the listener is not listening.
        _ = Task.Run(Answer);
    }

    /// <summary>Set MIREVO_SENDER_KILLS for more than the few that every run of the tests has time for.</summary>
    private static int KillsEach => int.Parse(Environment.GetEnvironmentVariable($"{Prefix}KILLS") ?? "2");

    public void Dispose() => _backend.Close();

    [Fact]
    public async Task EveryEventArrivesHoweverOftenTheApplicationIsKilled()
    {
        await Task.WhenAll(Enumerable.Range(0, Senders).Select(number => Task.Run(() => KillAgainAndAgain($"sender{number}"))));
        // 4 senders with 300 events each make 1,200 different subjects.
        Assert.Equal(Senders * Events, _arrived.Count);
    }

    /// <summary>The killed process. Its clock runs fast, as batches leave seconds apart.</summary>
    [Fact(Explicit = true)]
    public void Send()
    {
        string folder = Environment.GetEnvironmentVariable($"{Prefix}FOLDER")!;
        var real = Stopwatch.StartNew();
        using var world = Launch(folder, Environment.GetEnvironmentVariable($"{Prefix}ADDRESS")!, out var time);
        // Written only once the application is up, as the parent waits for this note before it
        // kills.
        File.WriteAllText(Path.Combine(folder, "started"), "yes");
        while (real.Elapsed.TotalSeconds < 30) // It ends by itself if nobody is left to kill it.
            RunFrame(world, time);
    }

    private void KillAgainAndAgain(string sender)
    {
        var folder = Directory.CreateTempSubdirectory("mirevo-sender-");
        using (var world = Launch(folder.FullName, _address, out _))
        {
            // Without a connection the events are kept, so the children begin with a full backlog
            // in the folder.
            AppSettings.Features.Internet = false;
            for (int i = 0; i < Events; i++)
                ReportingManager.Handler.PostEvent(Verbs.Said, $"{sender}-{i}", "{}", null, null);
            world.Quit();
            // Quitting gets one more frame to take effect before the world is disposed of; the
            // later launches need the events to be in the folder by then.
            world.RunFrame();
        }
        for (int i = 0; i < KillsEach; i++)
            SendAndKill(folder.FullName);
        using (var world = Launch(folder.FullName, _address, out var time))
        {
            // The hyphen keeps sender1 from counting the events of a sender10. Running out of time
            // does not fail here, but leaves the final count too low.
            for (var real = Stopwatch.StartNew(); _arrived.Keys.Count(key => key.StartsWith($"{sender}-")) < Events && real.Elapsed.TotalSeconds < 60;)
                RunFrame(world, time);
        }
        folder.Delete(recursive: true);
    }

    private void SendAndKill(string folder)
    {
        string note = Path.Combine(folder, "started");
        // A note left by the previous child would let the new one be killed before it had started.
        File.Delete(note);
        KilledProcess.Run(
            typeof(KilledSenderTests), nameof(Send), new() { [$"{Prefix}FOLDER"] = folder, [$"{Prefix}ADDRESS"] = _address }, () => File.Exists(note), longest: 150);
    }

    private static void RunFrame(World world, ManualTime time)
    {
        // Twelve frames move the clock by 3 seconds but sleep for only about 12 milliseconds, so
        // batches that are seconds apart follow quickly.
        time.Advance(0.25);
        world.RunFrame();
        Thread.Sleep(1);
    }

    private static World Launch(string folder, string address, out ManualTime time)
    {
        Log.Sink = static _ => { };
        time = new ManualTime();
        var world = new World(time) { StopsOnErrors = true };
        ApplicationCore.AddTo(world, ApplicationFolders.Below(folder), new LaunchContext());
        world.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
        world.RunFrame();
        // The listener's prefix has to end with a slash, while the endpoint is set without one.
        Keys.MirevoRegionalEndpoint.Set(address.TrimEnd('/'));
        Keys.MirevoRegionalApikey.Set("localhost");
        return world;
    }

    /// <summary>A backend that takes its time, so that many are killed while a batch is on its way.</summary>
    private async Task Answer()
    {
        while (_backend.IsListening)
        {
            HttpListenerContext call;
            try
            {
                call = await _backend.GetContextAsync();
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                // Closing the listener in Dispose makes the pending wait throw, which is the
                // normal way out of this loop.
                return;
            }
            string body = await new StreamReader(call.Request.InputStream).ReadToEndAsync();
            // The delay lies between reading the request and answering it. A sender killed here
            // has delivered its batch without learning so, and will send it again.
            await Task.Delay(5);
            foreach (Match subject in Subject().Matches(body))
                _arrived[subject.Value] = true;
            call.Response.Close();
        }
    }

    /// <summary>
    /// Greedy digits take in the whole number, so "sender1-12" is not mistaken for "sender1-1".
    /// Searching for subjects makes the listener independent of the layout of the request.
    /// </summary>
    [GeneratedRegex(@"sender\d+-\d+")]
    private static partial Regex Subject();
}

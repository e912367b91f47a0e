/*
 * Starts a local server on a temporary folder and times sign-ins over HTTP from clients that run
 * at once. The public Measure owns the folder, the private one owns the server, and Run shares the
 * sign-ins out among the clients. A shorter run goes first, untimed, so that starting up does not
 * count.
 */
using System.Diagnostics;
using System.Net.Http.Json;
using System.Text.Json.Nodes;
using Mirevo.LocalServices;

namespace Mirevo.Benchmarks;

/// <summary>1,000 code sign-ins, each followed by a batch of events, from 8 clients at once.</summary>
public sealed class SignIns1000 : Benchmark
{
    public override string Name => "signins-1000";

    public override double Measure()
    {
        string folder = Directory.CreateTempSubdirectory("mirevo-bench-").FullName;
        try
        {
            // On the thread pool, so that blocking here cannot hold up a continuation that wants
            // the calling thread.
            return Task.Run(() => Measure(folder)).GetAwaiter().GetResult();
        }
        finally
        {
            // The server is disposed before the task ends, so the folder goes only after it.
            Directory.Delete(folder, recursive: true);
        }
    }

    private static async Task<double> Measure(string folder)
    {
        await using var server = await LocalServer.Start(
            new LocalServerOptions { DataFolder = folder, ContentFolder = folder });
        await Run(server, signIns: 100);
        long start = Stopwatch.GetTimestamp();
        await Run(server, signIns: 1000);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>
    /// Whole division: 1,000 gives each client 125, but 100 gives 12, so the run before the timed
    /// one makes 96 sign-ins.
    /// </summary>
    private static Task Run(LocalServer server, int signIns) =>
        Task.WhenAll(Enumerable.Range(0, 8).Select(_ => RunClient(server.Address, signIns / 8)));

    private static async Task RunClient(string address, int signIns)
    {
        using var client = new HttpClient { BaseAddress = new Uri(address) };
        client.DefaultRequestHeaders.Add("apikey", "localhost");
        for (int i = 0; i < signIns; i++)
        {
            var login = await Post("/auth/app-login/code", new
            {
                code = DemoData.Codes[0],
                deviceType = "WINDOWS",
                uniqueHardwareID = "benchmark",
            });
            // Add would put a second value beside the old token, so that one is removed first.
            client.DefaultRequestHeaders.Remove("sessiontoken");
            client.DefaultRequestHeaders.Add("sessiontoken", (string?)login["sessionToken"]);
            await Post("/events/", new { deviceType = "WINDOWS", sessionID = "", events = _batch });
        }

        async Task<JsonNode> Post(string path, object body)
        {
            using var reply = await client.PostAsJsonAsync(path, body);
            reply.EnsureSuccessStatusCode();
            return (await reply.Content.ReadFromJsonAsync<JsonNode>())!;
        }
    }

    private static readonly object[] _batch =
    [
        .. Enumerable.Range(0, 10).Select(static time => new { time, verb = "passed", subject = "greeting", meta = "{}", result = 0 }),
    ];
}

/*
 * Runs a real server on a temporary folder for the test classes that take it as a fixture. The
 * test framework calls InitializeAsync before their first test and DisposeAsync after the last.
 * Start creates the server together with a client for its address, and Stop ends both, so Restart
 * replaces the two but keeps the folder and the log.
 */
using System.Net.Http.Json;
using System.Text.Json.Nodes;

namespace Mirevo.LocalServices.Tests;

/// <summary>A server with an empty folder of its own, and a client that has the key.</summary>
public sealed class RunningServer : IAsyncLifetime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-services-").FullName;

    public LocalServer Server { get; private set; } = null!;

    public HttpClient Client { get; private set; } = null!;

    /// <summary>
    /// One list for all starts: lines from before a restart stay in it and are counted, too.
    /// </summary>
    public List<string> Log { get; } = [];

    public async ValueTask InitializeAsync()
    {
        // The units are there before the server starts, as folders without files.
        Directory.CreateDirectory(Path.Combine(_folder, "content", "units", "first-unit"));
        Directory.CreateDirectory(Path.Combine(_folder, "content", "units", "second-unit"));
        await Start();
    }

    public void WriteUnitFile(string file, string text)
    {
        // The file is given relative to the folder of units, and missing folders on the way are
        // created.
        string path = Path.Combine(_folder, "content", "units", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>Ends the server and starts another on the same data.</summary>
    public async Task Restart()
    {
        // Server and Client are new objects afterwards. A reference taken before is to something
        // disposed.
        await Stop();
        await Start();
    }

    public async Task<JsonNode> Post(string path, object body)
    {
        // Throws on any status that is not a success. Tests that expect a refusal use Client
        // directly.
        var reply = await Client.PostAsJsonAsync(path, body);
        reply.EnsureSuccessStatusCode();
        return (await reply.Content.ReadFromJsonAsync<JsonNode>())!;
    }

    public async Task<JsonNode> Get(string path) => (await Client.GetFromJsonAsync<JsonNode>(path))!;

    public Task<JsonNode> SignIn(string code) =>
        Post("auth/app-login/code", new { code, deviceType = "WINDOWS", uniqueHardwareID = "test" });

    public async ValueTask DisposeAsync()
    {
        // The server has to let go of its files before the folder can be deleted.
        await Stop();
        Directory.Delete(_folder, recursive: true);
    }

    private async Task Start()
    {
        Server = await LocalServer.Start(new LocalServerOptions
        {
            DataFolder = _folder,
            ContentFolder = Path.Combine(_folder, "content"),
            Log = Log.Add,
        });
        Client = new HttpClient { BaseAddress = new Uri(Server.Address + "/") };
        Client.DefaultRequestHeaders.Add("apikey", "localhost");
    }

    private async Task Stop()
    {
        Client.Dispose();
        await Server.DisposeAsync();
        // The last connection takes it along. On Windows, one that stays open keeps everybody from the database.
        Assert.False(File.Exists(Path.Combine(_folder, "mirevo.db-wal")));
    }
}

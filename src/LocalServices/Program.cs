/*
 * Runs the local services as a console program until it is told to stop. Options come from the
 * command line, the server starts with them, and the main flow then waits on a task that only a
 * signal handler completes. Exit code 1 means a bad port option or an IOException at the start, 0
 * an orderly end.
 */
using System.Runtime.InteropServices;
using Mirevo.LocalServices;

string Option(string name, string fallback)
{
    int at = Array.IndexOf(args, name);
    // A name that comes last has no value and gives the fallback: a lone "--port" means 5080,
    // while "--port abc" ends with the usage text.
    return at >= 0 && at + 1 < args.Length ? args[at + 1] : fallback;
}

string data = Environment.GetFolderPath(
    Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
if (!int.TryParse(Option("--port", "5080"), out int port))
{
    Console.Error.WriteLine("usage: ./run services [--port NUMBER] [--data FOLDER] [--content FOLDER]");
    return 1;
}
var options = new LocalServerOptions
{
    Port = port,
    DataFolder = Option("--data", Path.Combine(data, "Mirevo", "services")),
    ContentFolder = Path.GetFullPath(Option("--content", "content")),
    TakesFaults = true,
    Log = Console.WriteLine,
};
LocalServer server;
try
{
    server = await LocalServer.Start(options);
}
catch (IOException error) // Such as a port that others use.
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
Console.WriteLine($"Mirevo's local services answer at {server.Address}.");
Console.WriteLine($"Codes to sign in with: {string.Join(", ", DemoData.Codes)}.");
var end = new TaskCompletionSource();
using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
await end.Task;
await server.DisposeAsync();
return 0;

void End(PosixSignalContext signal)
{
    signal.Cancel = true; // The server ends in order.
    // A second signal may arrive while the server is ending; SetResult would throw then.
    end.TrySetResult();
}

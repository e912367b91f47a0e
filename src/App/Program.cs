/*
 * Starts the program, or, when told only to check the content, prints the faults and ends. A usual
 * start first claims the one place that this user's folders allow, then builds the host, fills its
 * world with services, puts the first scene in and runs until the host returns. The exit code is 0
 * after a run or when another start is already open, 1 for content faults or a recording that
 * cannot be read, and 2 when there is no display.
 */
using Mirevo.Backend;
using Mirevo.Core.Content;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Input.Headsets;
using Mirevo.Launch;
using Mirevo.UI;

SystemPackages.DoWithoutIcu();
TerminalInput.Join();
// The pattern matches exactly one argument, so "check-content" along with any other argument leads
// to a usual start.
if (args is ["check-content"])
{
    var faults = ContentCheck.RunAll();
    foreach (var fault in faults)
        Console.Error.WriteLine(fault);
    return faults.Count == 0 ? 0 : 1;
}

Log.Sink = TerminalLog.Write;
var folders = ApplicationFolders.OfThisUser();
using var start = OnlyStart.TryBegin(folders);
if (start is null)
{
    Tell("alreadyOpen");
    return 0;
}
try
{
    using var icon = typeof(ApplicationCore).Assembly.GetManifestResourceStream("Mirevo.ico");
    using var host = new Host(new WindowOptions { Icon = icon });
    ApplicationCore.AddTo(host.World, folders, new LaunchContext { Arguments = args });
    // Added to the sink rather than assigned, so that the terminal keeps getting its messages too.
    // The services are looked up in the world, hence after AddTo.
    Log.Sink += host.World.Services.Get<CrashReports>().Add;
    Log.Sink += host.World.Services.Get<LogBook>().EngineLines.Add;
    host.World.Services.Add(new LocalBackend(folders, fetchesSpeechModel: args.Contains("-fetchSpeechModel")));
    if (args.Contains("-headset"))
    {
        host.Input.Headset = new SimulatedHeadset();
        AppSettings.Features.VR = true;
    }
    // Without "-microphone" the value is null and TryHear is not called; only a recording that was
    // named and cannot be loaded ends the start here.
    if (CommandLineArguments.Parse(args).GetValueOrDefault("-microphone") is { } recording && !TryHear(recording, host.World))
        return 1;
    host.World.Services.Add<IErrorScreen>(new ErrorDialogs());
    host.World.Services.Add<ILoadingScreen>(new LoadingDialogs());
    host.World.Services.Add(new NetworkWatch(AppSettings.Features));
    host.World.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
    TerminalInput.Start(host.World);
    if (SystemPackages.FindMissing() is { Count: > 0 } missing)
        Log.Warning("Start", $"Some of what Mirevo can do needs further packages: {string.Join(' ', missing)}");
    host.Run();
    return 0;
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine(error.Message);
    if (SystemPackages.FindMissing() is { Count: > 0 } missing)
        Tell("noWindow", string.Join(' ', missing));
    else if (OperatingSystem.IsWindows())
        Tell("noGraphics");
    return 2;
}
catch (Exception error) when (Report(error))
{
    return 1;
}

// In place of a microphone.
static bool TryHear(string recording, World world)
{
    try
    {
        AudioRecorder.Of(world).Replace(new FileMicrophone(world.Clock, AudioFile.Load(recording)));
        return true;
    }
    catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
    {
        Console.Error.WriteLine($"{recording} cannot be heard: {error.Message}");
        return false;
    }
}

// Before there is a window, or without one.
static void Tell(string topic, string detail = "")
{
    var (terms, language) = (TermBook.Load(ContentFolder.PathOf("terms")), Locales.GetLanguageCode(Locales.GetSystemLanguage()));
    string header = terms.GetText($"dialog/{topic}/header", language);
    // Only the text takes the detail: with "a b" as the missing packages, "{0}" becomes "a b", and
    // with no detail it becomes nothing.
    string text = terms.GetText($"dialog/{topic}/text", language).Replace("{0}", detail, StringComparison.Ordinal);
    Console.Error.WriteLine($"{header}. {text}");
    SystemMessage.Show(BuildInfo.ProductName, $"{header}.\n{text}");
}

// Runs before anything is disposed, and lets the exception go on.
static bool Report(Exception error)
{
    // As an exception filter this runs before the stack unwinds, while the host still stands. An
    // error on a thread without a world is not sent.
    if (World.IsOnThisThread)
        DashboardReporter.Send(error.Message, error.ToString());
    return false;
}

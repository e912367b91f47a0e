using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser;
using SkiaSharp;

var scenes = DemoScene.All();
if (args is ["--list"])
{
    foreach (var scene in scenes)
        Console.WriteLine(scene.Name);
    return 0;
}
if (args is not ([_] or [_, "--shot", _] or [_, "--shot", _, _]))
{
    Console.Error.WriteLine("./run scenes --list | NAME | NAME --shot FILE.png [WIDTHxHEIGHT]");
    return 1;
}
if (scenes.FirstOrDefault(scene => scene.Name == args[0]) is not { } chosen)
{
    Console.Error.WriteLine($"There is no scene \"{args[0]}\"; --list shows them.");
    return 1;
}

try
{
    if (args is [_, _, var path, ..])
        Save(chosen, path, args.ElementAtOrDefault(3) ?? "1280x720");
    else
        Show(chosen);
    return 0;
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}

static void Show(DemoScene scene)
{
    using var host = new Host(new WindowOptions { Title = $"{scene.Name}: {scene.About}" });
    scene.Build(host.World);
    host.Run();
}

static void Save(DemoScene scene, string path, string size)
{
    var time = new ManualTime();
    int[] sides = [.. size.Split('x').Select(int.Parse)];
    using var host = new Host(new WindowOptions { Offscreen = true, Width = sides[0], Height = sides[1] }, time);
    scene.Build(host.World);
    // A second of game time, so that what comes in has come in.
    for (int i = 0; i < 30; i++)
    {
        time.Advance(1 / 30.0);
        host.World.RunFrame();
    }
    using var picture = host.Renderer.ReadScreen();
    using var file = File.Create(path);
    picture.Encode(file, SKEncodedImageFormat.Png, 100);
}

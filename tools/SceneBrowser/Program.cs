using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.SceneBrowser;

var scenes = DemoScene.All();
if (args is ["--list"])
{
    foreach (var scene in scenes)
        Console.WriteLine(scene.Name);
    return 0;
}

try
{
    using var world = new World();
    using var window = new Window(new WindowOptions { Title = "Mirevo scenes" });
    using var loop = new MainLoop(world, window);
    loop.Run();
    return 0;
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}

/*
 * Lists the demo scenes, opens the browser at one of them, or saves a snapshot. It returns 0 on
 * success, 1 for wrong arguments or an unknown name, and 2 without a display.
 */
using Mirevo.Engine.Hosting;
using Mirevo.SceneBrowser;

var scenes = DemoScene.All();
if (args is ["--list"])
{
    foreach (var scene in scenes)
        Console.WriteLine(scene.Name);
    return 0;
}
if (args is not ([] or [_] or [_, "--shot", _, ..]))
{
    Console.Error.WriteLine("./run scenes --list | [NAME] | NAME --shot FILE.png [WIDTHxHEIGHT] [STEP|FILE.png|5s...]");
    return 1;
}
string name = args.Length > 0 ? args[0] : scenes[0].Name;
if (scenes.FirstOrDefault(scene => scene.Name == name) is not { } chosen)
{
    Console.Error.WriteLine($"There is no scene \"{name}\"; --list shows them.");
    return 1;
}

try
{
    // The check above leaves only --shot with three or more arguments.
    if (args is [_, _, var path, .. var options])
        Snapshot.Save(chosen, path, options);
    else
        new Browser(scenes).Run(chosen);
    return 0;
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}

using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>Hands the lines typed in the terminal to the developer console, on the main thread.</summary>
public static class TerminalInput
{
    public static void Start(World world)
    {
        var console = world.Services.Get<DeveloperConsole>();
        // A thread of its own: reading blocks until somebody types, and must not hold up the end of the program.
        new Thread(() =>
        {
            while (Console.ReadLine() is { } line)
                world.Tasks.Post(_ => console.Execute(line), null);
        })
        { IsBackground = true, Name = "Terminal input" }.Start();
    }
}

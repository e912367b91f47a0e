using System.Diagnostics;
using Mirevo.Monkey;
using Xunit.Runner.InProc.SystemConsole;

ThreadPool.SetMinThreads(16, 16); // Frames must not wait for background work, nor the other way round.
if (Options.Read(args) is not { } options)
    return await ConsoleRunner.Run(args);

var watch = Stopwatch.StartNew();
using var game = new Game(options);
game.Play();
Console.WriteLine($"seed {options.Seed}: {game.Summary}, in {watch.Elapsed.TotalSeconds:0} s");
return game.Findings.Count == 0 ? 0 : 1;

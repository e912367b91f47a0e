/*
 * Fills the log with 10,000 entries in an offscreen host, then takes the median of ten openings of
 * the developers' menu. Settings, files and the log sink belong to one measurement and are put
 * away in the finally block.
 */
using Mirevo.Core;
using Mirevo.Core.Launching;
using Mirevo.DevTools.Mode;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Launch;
using Mirevo.UI;

namespace Mirevo.Benchmarks;

/// <summary>Until the developers' menu shows the log of a long day.</summary>
public sealed class DeveloperLog : Benchmark
{
    private const int Entries = 10_000;

    public override string Name => "developer-log";

    public override double Measure()
    {
        string folder = Directory.CreateTempSubdirectory("mirevo-bench-").FullName;
        Log.Sink = static _ => { };
        try
        {
            // Declared inside the try, so the host is disposed before the finally block deletes
            // the folder it works with.
            using var host = new Host(new WindowOptions { Offscreen = true });
            ApplicationCore.AddTo(host.World, ApplicationFolders.Below(folder), new LaunchContext { Arguments = [] });
            new SceneObject("Developers").Add<DebugModeController>();
            var stage = DialogStage.AddTo(new SceneObject("Menus"), order: 0);
            for (int i = 0; i < Entries; i++)
                MVLogger.Log($"User entered node question {i} and took a while to think about what they would like to say there", LogClassification.Step);
            host.RunFrame();
            Open(host, stage); // Warms up.
            return Median.Of(10, () => Open(host, stage));
        }
        finally
        {
            Log.Sink = null;
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void Open(Host host, DialogStage stage)
    {
        // A new menu is made for each sample, so building it, two frames and destroying it all
        // count towards the figure.
        var menu = DebugMenuUI.Make(stage);
        menu.Show();
        host.RunFrame();
        host.RunFrame();
        menu.Object.Destroy();
    }
}

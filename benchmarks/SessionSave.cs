/*
 * Fills a session with a large state and gives the median time of 100 saves, with the
 * application's folders below a temporary one.
 */
using Mirevo.Core;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.Sessions;

namespace Mirevo.Benchmarks;

/// <summary>How long saving a session whose state is 1 MB holds up the main thread.</summary>
public sealed class SessionSave : Benchmark
{
    public override string Name => "session-save";

    public override double Measure()
    {
        var folder = Directory.CreateTempSubdirectory("mirevo-bench-");
        using var world = new World(new ManualTime());
        ApplicationCore.AddTo(world, ApplicationFolders.Below(folder.FullName), new LaunchContext());
        var session = new Session { ScenarioID = "talk", StartDateTime = world.Clock.UtcNow };
        // 1,000 answers of 1,000 characters make a million; answer_27, for example, is all b, as
        // 27 % 26 is 1.
        for (int i = 0; i < 1000; i++)
            session.SetState($"answer_{i}", new string((char)('a' + i % 26), 1000));
        // Timed only until the call returns: work left to another thread would not count.
        double median = Median.Of(100, () => ScenarioManager.SaveSessionToLocalStorage(session));
        folder.Delete(recursive: true);
        return median;
    }
}

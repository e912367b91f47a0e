/*
 * Runs three applications in turn to their end, keeps only weak references to their worlds, and
 * checks that garbage collection then frees them: a single reference left behind, static or in the
 * background, would keep a world alive.
 */
using System.Runtime.CompilerServices;
using Mirevo.Engine;

namespace Mirevo.App.Tests.Launch;

public sealed class EndedApplicationTests
{
    [Fact]
    public void AnApplicationThatHasEndedIsForgotten()
    {
        var worlds = Enumerable.Range(0, 3).Select(_ => StartAndEnd()).ToList();

        for (int tries = 0; tries < 20 && worlds.Exists(IsKept); tries++)
        {
            Thread.Sleep(50); // What was under way in the background ends by itself.
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }

        Assert.DoesNotContain(worlds, IsKept);
    }

    /// <summary>
    /// Not inlined, or a local of an ended application could stay alive in the test's own frame.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference<World> StartAndEnd()
    {
        using var app = new TestApp();
        using var backend = new TestBackend(app);
        app.LaunchForRegular();
        app.Run(3);
        return new WeakReference<World>(app.World);
    }

    private static bool IsKept(WeakReference<World> world) => world.TryGetTarget(out _);
}

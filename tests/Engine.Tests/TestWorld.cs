/*
 * Runs an engine world by hand for the tests: Frame moves the manual time on and then runs the
 * world once, and log lines are collected in Lines.
 */
using System.Collections;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;

namespace Mirevo.Engine.Tests;

/// <summary>A world whose time moves only with its frames, 1/60 s each unless said otherwise.</summary>
public sealed class TestWorld : IDisposable
{
    public TestWorld()
    {
        // Errors must not stop the world, as some tests throw on purpose and then read the log.
        World = new World(Time) { StopsOnErrors = false };
        Log.Sink = Lines.Add;
    }

    public ManualTime Time { get; } = new();

    public World World { get; }

    public List<LogLine> Lines { get; } = [];

    public void Frame(double seconds = 1 / 60.0)
    {
        Time.Advance(seconds);
        World.RunFrame();
    }

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            Frame();
    }

    public Routine Run(IEnumerator steps) => new SceneObject("Runner").Add<Runner>().StartRoutine(steps);

    public void Dispose()
    {
        // The sink is shared by the whole process, so it is released, but after the world, whose
        // last lines still arrive.
        World.Dispose();
        Log.Sink = null;
    }

    public sealed class Runner : Component;
}

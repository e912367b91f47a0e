/*
 * Runs a coroutine that yields a second one and writes each stage to a notes panel, so that a stop
 * half-way shows how the finally blocks run. Build needs the notes and the walker before it starts
 * the first run. Each start puts its routine into _routine, which is the one that the stop step
 * ends.
 */
using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneBrowser.Timing;

public sealed class RoutinesScene : DemoScene
{
    private Notes _notes = null!;
    private Walker _walker = null!;
    private Routine? _routine;

    public override string Name => "routines";

    public override string About => "A routine with another inside it. Stop it half-way: both clean up, the inner one first.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Start", () => _routine = _walker.StartRoutine(WalkCR())),
        new("Stop", () => _routine?.Stop()),
    ];

    public override void Build(World world)
    {
        _notes = new Notes("Nested routines");
        _walker = new SceneObject("Walker").Add<Walker>();
        _routine = _walker.StartRoutine(WalkCR());
    }

    /// <summary>
    /// Left alone, a run waits 0.2 s and then five times 0.5 s, so there are about 2.7 s in which
    /// to stop it.
    /// </summary>
    private IEnumerator WalkCR()
    {
        try
        {
            _notes.Write("walks to the table");
            yield return Wait.Seconds(0.2f);
            // The outer routine waits here until the inner one has ended, so the greeting comes
            // after the fifth part.
            yield return SitDownCR();
            _notes.Write("says hello");
        }
        finally
        {
            _notes.Write("(outer routine cleaned up)");
        }
    }

    private IEnumerator SitDownCR()
    {
        try
        {
            for (int step = 1; step <= 5; step++)
            {
                _notes.Write($"  sits down, part {step} of 5");
                yield return Wait.Seconds(0.5f);
            }
        }
        finally
        {
            _notes.Write("  (inner routine cleaned up)");
        }
    }

    /// <summary>
    /// Empty, as it only lends its object a component on which routines can be started.
    /// </summary>
    private sealed class Walker : Component;
}

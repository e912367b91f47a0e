using Mirevo.Engine;

namespace Mirevo.StepGraph;

/// <summary>
/// Enters nodes. Those that decide at once are entered inside each other's calls; where that gets deep, the calls end
/// first and the chain goes on from the outermost, still in the same frame.
/// </summary>
internal sealed class EntryChain(World world)
{
    private const int DeepestNesting = 500;
    private const int MostEntriesInAFrame = 100_000;

    private readonly Queue<StepVisit> _waiting = new();
    private int _depth;
    private int _entries;
    private long _frame;

    public void Enter(StepVisit visit)
    {
        if (_depth == DeepestNesting)
        {
            _waiting.Enqueue(visit);
            return;
        }
        Run(visit);
        while (_depth == 0 && _waiting.TryDequeue(out var next))
        {
            if (!next.IsOver)
                Run(next);
        }
    }

    private void Run(StepVisit visit)
    {
        if (IsEndless())
        {
            visit.Node.Halt("is in a circle of steps that never wait.");
            return;
        }
        _depth++;
        try
        {
            visit.Node.OnEnter();
        }
        catch (Exception error) when (!world.StopsOnErrors)
        {
            visit.Node.Halt($"failed: {error}");
        }
        finally
        {
            _depth--;
        }
    }

    private bool IsEndless()
    {
        if (_frame != world.Clock.Frame)
            _entries = 0;
        _frame = world.Clock.Frame;
        return ++_entries > MostEntriesInAFrame;
    }
}

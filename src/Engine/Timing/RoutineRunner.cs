/*
 * Holds routines from Routine.Begin until Run finds them done; Run polls ordinary waits,
 * RunEndOfFrame resumes those that yielded Wait.EndOfFrame.
 */
namespace Mirevo.Engine.Timing;

/// <summary>Moves a world's routines on, in the order in which they began.</summary>
public sealed class RoutineRunner
{
    private readonly World _world;
    private readonly List<Routine> _routines = [];

    internal RoutineRunner(World world) => _world = world;

    public int Count => _routines.Count(static routine => !routine.IsDone);

    internal Clock Clock => _world.Clock;

    internal bool StopsOnErrors => _world.StopsOnErrors;

    internal void Add(Routine routine) => _routines.Add(routine);

    internal void Clear() => _routines.Clear();

    internal void Run()
    {
        // Routines begun during the loop are appended beyond this count; Begin has already given
        // them their first step.
        int count = _routines.Count;
        for (int i = 0; i < count; i++)
            _routines[i].Poll();
        _routines.RemoveAll(static routine => routine.IsDone);
    }

    internal void RunEndOfFrame()
    {
        int count = _routines.Count;
        for (int i = 0; i < count; i++)
        {
            // Steps directly, because Poll never regards this wait as over.
            if (_routines[i].WaitsForEndOfFrame)
                _routines[i].Step();
        }
    }
}

/*
 * Checks how routines start, wait, nest, end and fail. Most tests start an iterator through
 * TestWorld.Run, which gives it a runner object of its own, then step frames and compare the words
 * the iterator left in _steps. Nested and Inner write a word at each stage and in their finally
 * blocks, so the list shows both how far they came and whether they were cleaned up. WaitFor turns
 * anything that can be yielded into a routine whose IsDone tells when the wait was over.
 */
using System.Collections;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;

namespace Mirevo.Engine.Tests.Timing;

public sealed class RoutineTests : IDisposable
{
    private readonly TestWorld _test = new();
    private readonly List<string> _steps = [];

    public void Dispose() => _test.Dispose();

    [Fact]
    public void RunsToItsFirstWaitAtOnceAndThenAStepAFrame()
    {
        var routine = _test.Run(Nested());
        Assert.Equal(["outer", "inner"], _steps);

        _test.Frame();
        Assert.Equal(["outer", "inner", "inner on"], _steps);

        // Inner ends in this frame, and Nested goes on and ends in the same one: coming back from
        // a nested routine costs no extra frame.
        _test.Frame();
        Assert.True(routine.IsDone);
        Assert.Equal(["outer", "inner", "inner on", "inner cleaned", "outer on", "outer cleaned"], _steps);
    }

    [Fact]
    public void EveryWayToEndARoutineCleansUpNestedOnesToo()
    {
        // Each entry ends the routine from a different level: itself, its owner's routines, the
        // object's activity, the owning component and the whole object.
        Action<Routine>[] ends =
        [
            routine => routine.Stop(),
            routine => routine.Owner.StopRoutines(),
            routine => routine.Owner.Object.ActiveSelf = false,
            routine => routine.Owner.DestroyNow(),
            routine => routine.Owner.Object.DestroyNow(),
        ];
        foreach (var end in ends)
        {
            _steps.Clear();
            var routine = _test.Run(Nested());
            end(routine);
            // By now the routine should be over; the frames would bring out "inner on" if it were
            // still being stepped.
            _test.Frames(3);
            // The inner finally runs before the outer one, just as if the calls had been unwound.
            Assert.Equal(["outer", "inner", "inner cleaned", "outer cleaned"], _steps);
            Assert.True(routine.WasStopped);
        }
    }

    [Fact]
    public void ARoutineThatDestroysItsOwnObjectRunsOnToItsNextWait()
    {
        var runner = new SceneObject("Runner").Add<TestWorld.Runner>();
        var routine = runner.StartRoutine(Leave());

        Assert.True(routine.IsDone);
        Assert.Equal(["still here", "cleaned"], _steps);

        IEnumerator Leave()
        {
            try
            {
                // An iterator can't be disposed while its own code is running, so the clean-up
                // waits for the next yield. There the routine ends, its finally block runs, and
                // "never" is not reached.
                runner.Object.DestroyNow();
                _steps.Add("still here");
                yield return null;
                _steps.Add("never");
            }
            finally
            {
                _steps.Add("cleaned");
            }
        }
    }

    [Fact]
    public void WhoWaitsForAStoppedRoutineGoesOnInTheNextFrame()
    {
        var stopped = _test.Run(Nested());
        var waiting = _test.Run(WaitFor(stopped));
        _test.Frame();

        stopped.Stop();
        // Stop doesn't run the waiting routine on the spot; it is resumed in the next frame.
        Assert.False(waiting.IsDone);

        _test.Frame();
        Assert.True(waiting.IsDone);
    }

    [Fact]
    public void GameWaitsStandStillAtTimeScale0AndRealOnesDoNot()
    {
        var game = _test.Run(WaitFor(Wait.Seconds(1)));
        var real = _test.Run(WaitFor(Wait.RealSeconds(1)));
        _test.World.Clock.TimeScale = 0;

        // One second passes for both waits, but at scale 0 it adds nothing to game time, so the
        // game wait still has its whole second to go when the scale returns to 1.
        _test.Frame(1);
        Assert.False(game.IsDone);
        Assert.True(real.IsDone);

        _test.World.Clock.TimeScale = 1;
        _test.Frame(1);
        Assert.True(game.IsDone);
    }

    [Fact]
    public void TheEndOfTheFrameComesAfterDrawing()
    {
        // The handler marks the moment of drawing, so the order of the two words shows that the
        // routine resumes after it, within the same frame.
        _test.World.Phases.Drawing += () => _steps.Add("draw");
        _test.Run(Capture());

        _test.Frame();

        Assert.Equal(["draw", "capture"], _steps);

        IEnumerator Capture()
        {
            yield return Wait.EndOfFrame;
            _steps.Add("capture");
        }
    }

    [Fact]
    public void InactiveObjectsRefuseRoutinesLoudly()
    {
        // Adding the component to an inactive object is allowed; starting a routine there throws,
        // and the message names the object.
        var runner = new SceneObject("Hidden") { ActiveSelf = false }.Add<TestWorld.Runner>();

        Assert.Contains("Hidden", Assert.Throws<InvalidOperationException>(() => runner.StartRoutine(Nested())).Message);
    }

    [Fact]
    public void AFailingRoutineIsLoggedCleanedUpAndReleasesWhoWaits()
    {
        var failing = _test.Run(Fail());
        var waiting = _test.Run(WaitFor(failing));

        // The first frame resumes Fail, which throws and runs its finally block; the second leaves
        // time for the waiting routine to be released.
        _test.Frames(2);

        Assert.True(waiting.IsDone);
        Assert.Equal(["cleaned"], _steps);
        // There is one log line, and it carries the exception itself and not just its text.
        Assert.IsType<FormatException>(Assert.Single(_test.Lines).Error);

        IEnumerator Fail()
        {
            try
            {
                yield return null;
                throw new FormatException();
            }
            finally
            {
                _steps.Add("cleaned");
            }
        }
    }

    private static IEnumerator WaitFor(object wait)
    {
        yield return wait;
    }

    private IEnumerator Nested()
    {
        try
        {
            _steps.Add("outer");
            // Yielding an iterator runs it as a nested routine, and this one goes on when that has
            // ended.
            yield return Inner();
            _steps.Add("outer on");
        }
        finally
        {
            _steps.Add("outer cleaned");
        }
    }

    private IEnumerator Inner()
    {
        try
        {
            _steps.Add("inner");
            yield return null;
            _steps.Add("inner on");
            // The second wait puts "inner on" and the end of Inner into different frames, which
            // the tests rely on.
            yield return null;
        }
        finally
        {
            _steps.Add("inner cleaned");
        }
    }
}

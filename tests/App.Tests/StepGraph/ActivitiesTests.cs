/*
 * Checks how ActivitiesMachine runs a list of activities one after the other, and what it does
 * when one fails, is destroyed or is stopped. Start turns pages into activities that share one
 * template; the machine builds a PageHandler for each, and a handler that gets to its end writes
 * its name into _done. The order and the gaps in that list are what the tests compare. The machine
 * needs InitialiseMachine before StartMachine.
 */
using Mirevo.StepGraph.Activities;

namespace Mirevo.App.Tests.StepGraph;

public sealed class ActivitiesTests : IDisposable
{
    private readonly StepApp _app = new();
    private readonly ActivitiesMachine _machine = new();
    private readonly List<string> _done = [];

    public void Dispose()
    {
        _machine.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void ActivitiesFollowEachOtherAndLeaveNothingBehind()
    {
        Start(new Page("first", 1), new Page("second", 0), new Page("third", 0.5f));
        // The first page lasts 1 second, so at 0.9 nothing is done and only its own object hangs
        // below the sequencer.
        _app.App.Run(0.9);
        Assert.Equal([], _done);
        Assert.Single(_app.Sequencer.Object.Children);

        _app.App.RunUntil(() => !_machine.MachineRunning);
        // One more frame lets the last activity's object disappear before the children are
        // counted.
        _app.App.RunFrame();
        Assert.Equal(["first", "second", "third"], _done);
        Assert.Empty(_app.Sequencer.Object.Children);
    }

    [Fact]
    public void AFailedActivityDoesNotHoldTheOthersUp()
    {
        _app.App.World.StopsOnErrors = false;
        // The page without a name fails IsValid and the second throws while running; neither
        // reaches the list, yet the machine goes on to the third.
        Start(new Page("", 1), new Page("throws", 0), new Page("last", 0));
        _app.App.RunUntil(() => !_machine.MachineRunning);
        Assert.Equal(["last"], _done);
    }

    [Fact]
    public void AnActivityThatSomebodyElseDestroysIsDone()
    {
        Start(new Page("first", 100), new Page("second", 0));
        // Destroys the first page long before its 100 seconds are over. The machine has to take
        // that as the end of the activity, or it would wait for ever.
        _app.Sequencer.AbortCurrentSequence();
        _app.App.RunUntil(() => !_machine.MachineRunning);
        Assert.Equal(["second"], _done);
    }

    [Fact]
    public void StoppingLeavesTheRestOut()
    {
        Start(new Page("first", 0.1f), new Page("second", 0));
        _machine.StopMachine();
        Assert.False(_machine.MachineRunning);
        _app.App.Run(1);
        Assert.Equal([], _done);
    }

    [Fact]
    public void ATemplateWithoutHandlerEndsTheRun()
    {
        _machine.InitialiseMachine([new Activity(new Template("Empty", static _ => { }), new Page("first", 0))]);
        _machine.StartMachine();
        _app.App.RunUntil(() => !_machine.MachineRunning);
    }

    private void Start(params Page[] pages)
    {
        var prefab = new Template("Page", root => root.Add(new PageHandler { Done = _done }));
        _machine.InitialiseMachine([.. pages.Select(page => new Activity(prefab, page))]);
        _machine.StartMachine();
    }

    private sealed record Page(string Name, float Seconds) : ActivityData
    {
        public override bool IsValid() => Name.Length > 0;
    }

    private sealed class PageHandler : ActivityHandler<Page>
    {
        public required List<string> Done { get; init; }

        public override async Task Run()
        {
            // Data that is not valid has set this state already, and the handler must not
            // overwrite it by running.
            if (State == ActivityState.Failed)
                return;
            await base.Run();
            if (Data.Name == "throws")
                throw new InvalidOperationException();
            await MVAsyncUtilities.Delay((int)(Data.Seconds * 1000));
            // The activity may have been stopped or destroyed during the delay, and then it must
            // not count as done.
            if (State != ActivityState.Running)
                return;
            Done.Add(Data.Name);
            State = ActivityState.Done;
        }
    }
}

/*
 * Checks two ways of waiting, a pausable routine and an awaitable delay, by advancing the test
 * application's time by hand.
 */
namespace Mirevo.App.Tests.Core;

public sealed class WaitTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void APausableWaitStandsStillWhileAPanelHoldsTheFlow()
    {
        var routine = new SceneObject("Waiter").Add<Waiter>().StartRoutine(YieldUtil.WaitForSecondsPausable(2));
        _app.Run(1);
        SomePanel.Open();
        _app.Run(5);
        SomePanel.Close();
        // The second before the panel counts and the five behind it do not, so this reaches 1.9 of
        // 2 seconds and the next step 2.1.
        _app.Run(0.9);
        Assert.False(routine.IsDone);
        _app.Run(0.2);
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void ACancelledDelayThrowsWhereItIsAwaited()
    {
        using var source = new CancellationTokenSource();
        // A delay of zero is complete at once, without a frame being run.
        Assert.True(MVAsyncUtilities.Delay(0).IsCompletedSuccessfully);
        var delay = MVAsyncUtilities.Delay(1000, source.Token);
        source.Cancel();
        // The cancellation is checked after one more frame, long before the 1000 would have run
        // out.
        _app.RunFrame();
        Assert.True(delay.IsCanceled);
    }

    private sealed class Waiter : Component;
}

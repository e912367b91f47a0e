/*
 * Checks that a very long gap between two frames barely moves the game's clocks.
 */
namespace Mirevo.Engine.Tests.Timing;

public sealed class ClockTests : IDisposable
{
    private readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void WhatTheComputerSleptThroughIsNobodysTime()
    {
        var clock = _test.World.Clock;
        _test.Frame(5);
        _test.Frame(8 * 3600);
        _test.Frame(0.5);
        Assert.Equal(0.5, clock.Delta, tolerance: 1e-4);
        // The frames of 5 s and 0.5 s count in full, hence 5.5; the eight hours may add at most
        // 14.5 s. RealTime below counts them all.
        Assert.InRange(clock.Time, 5.5, 20);
        Assert.InRange(clock.UnscaledTime, 5.5, 20);
        Assert.InRange(clock.RealTime, 8 * 3600, 9 * 3600);
    }
}

namespace Mirevo.Monkey;

/// <summary>A few minutes of play. By hand, it goes on for as long as one likes.</summary>
public sealed class MonkeyTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void WhateverSomebodyDoesTheUnitGoesOn(int seed)
    {
        using var game = new Game(new Options { Seed = seed, Minutes = 3, Chaos = seed / 3.0 });
        game.Play();
        Assert.Empty(game.Findings);
    }

    [Fact]
    public void WhoeverRunsSeveralClassesOfTestsPlaysNothing() => Assert.Null(Options.Read(["-class", "*One", "-class", "*Other"]));
}

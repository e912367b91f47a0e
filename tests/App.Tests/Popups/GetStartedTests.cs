/*
 * Checks that each answer to the opening question leaves through its own port. Play adds no texts,
 * unlike Enter, so the labels must match those the app brings along.
 */
using Mirevo.StartUp;

namespace Mirevo.App.Tests.Popups;

public sealed class GetStartedTests : IDisposable
{
    private readonly PopupStep _step = new();

    public void Dispose() => _step.Dispose();

    [Theory]
    [InlineData("I coach or teach others", "coach")]
    [InlineData("I want to practise", "learner")]
    [InlineData("I am just looking around", "browse")]
    public void EverybodyBeginsInTheirOwnWay(string answer, string port)
    {
        _step.Play(new GetStartedNode());
        _step.Click(answer);
        _step.App.Run(2);
        Assert.Equal(port, _step.CurrentStep);
    }
}

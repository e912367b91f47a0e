using Mirevo.StepGraph;

namespace Mirevo.App.Tests.StepGraph;

/// <summary>Work that a step started and that ends, or fails, when the learner may have gone on.</summary>
public sealed class VisitTests : IDisposable
{
    private readonly StepApp _app = new();
    private readonly TaskCompletionSource _answer = new();
    private readonly AskingStep _step;

    public VisitTests()
    {
        _step = new AskingStep(_answer.Task);
        _app.App.World.StopsOnErrors = false; // As in the released application.
        _app.Sequencer.PushStackAndPlay(Sample.Graph("unit", _step, new WaitingStep()));
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AnAnswerLeadsOn()
    {
        _answer.SetResult();
        _app.App.RunFrame();
        Assert.Equal("unit 2", _app.CurrentStep);
        Assert.True(_step.Token.IsCancellationRequested);
    }

    [Fact]
    public void AFailureOffersToLeaveTheUnit()
    {
        _answer.SetException(new IOException("No answer"));
        _app.App.RunFrame();
        Assert.Contains("E022", Assert.Single(_app.App.Errors).Message);

        _app.App.Errors[0].Pressed(0);
        Assert.Equal("launch 2", _app.CurrentStep);
        Assert.True(_step.Token.IsCancellationRequested);
    }

    [Fact]
    public void AFailureInTheLaunchGraphLeadsBackToTheMenu()
    {
        _app.Sequencer.ClearStackAndPlay(Sample.Graph("launch", new WaitingStep(), _step), "");
        _app.Sequencer.CurrentStep!.OnExit("exit");
        _answer.SetException(new IOException("No answer"));
        _app.App.RunFrame();
        Assert.Equal("launch 2", _app.CurrentStep);

        Assert.Single(_app.App.Errors).Pressed(0);
        Assert.Equal("launch 1", _app.CurrentStep);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatComesAfterTheLearnerHasLeftChangesNothing(bool fails)
    {
        _step.OnExit("exit");
        if (fails)
            _answer.SetException(new IOException("No answer"));
        else
            _answer.SetResult();
        _app.App.Run(0.1);
        Assert.Equal("unit 2", _app.CurrentStep);
        Assert.Empty(_app.App.Errors);
    }

    private sealed class AskingStep(Task answer) : StepNode
    {
        public CancellationToken Token { get; private set; }

        public override void OnEnter()
        {
            base.OnEnter();
            Token = Visit.Token;
            Visit.Run(async visit =>
            {
                await answer;
                visit.OnExit("exit");
            });
        }
    }
}

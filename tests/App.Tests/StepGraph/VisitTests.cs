/*
 * Checks that work which a step starts through its Visit counts only as long as the learner is
 * still in that step. AskingStep runs a given task and leaves when it is done; most tests hand it
 * _answer, which they complete or fail at a moment of their choice. While the step is current,
 * success leads on and failure shows an error with a way out. Afterwards neither has any effect,
 * and the visit's token cancels what is still running.
 */
using System.Net;
using System.Net.Sockets;
using Mirevo.Backend.Client;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.StepGraph;

/// <summary>Work that a step started and that ends, or fails, when the learner may have gone on.</summary>
public sealed class VisitTests : IDisposable
{
    private readonly StepApp _app = new();
    private readonly TaskCompletionSource _answer = new();

    public VisitTests() => _app.App.World.StopsOnErrors = false; // As in the released application.

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AnAnswerLeadsOn()
    {
        PlayUnit(_ => _answer.Task);
        _answer.SetResult();
        // The answer is taken up in the application's next frame, not inside SetResult.
        _app.App.RunFrame();
        Assert.Equal("unit 2", _app.CurrentStep);
    }

    [Fact]
    public void AFailureOffersToLeaveTheUnit()
    {
        PlayUnit(_ => _answer.Task);
        FailAndLeave();
        Assert.Equal("launch 2", _app.CurrentStep);
    }

    [Fact]
    public void AFailureInTheLaunchGraphLeadsBackToTheMenu()
    {
        // Here the failing step belongs to the launch graph itself. There is no unit to leave, so
        // the same button starts the graph again from its first step.
        var launch = Sample.Graph("launch", new WaitingStep(), new AskingStep(_ => _answer.Task));
        _app.Sequencer.ClearStackAndPlay(launch, "");
        _app.Sequencer.CurrentStep!.OnExit("exit");
        FailAndLeave();
        Assert.Equal("launch 1", _app.CurrentStep);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatComesAfterTheLearnerHasLeftChangesNothing(bool fails)
    {
        PlayUnit(_ => _answer.Task);
        // Ends the visit first. The late result must neither move "unit 2" on nor raise an error.
        _app.Sequencer.CurrentStep!.OnExit("exit");
        if (fails)
            _answer.SetException(new IOException("No answer"));
        else
            _answer.SetResult();
        _app.App.Run(0.1);
        Assert.Equal("unit 2", _app.CurrentStep);
        Assert.Empty(_app.App.Errors);
    }

    [Fact]
    public void LeavingAStepFreesTheConnectionOfItsRequest()
    {
        // Accepts a connection but never replies, so the request stays open until somebody cancels
        // it. Port 0 lets the system pick a free one.
        using var silent = new TcpListener(IPAddress.Loopback, port: 0);
        silent.Start();
        Keys.MirevoRegionalEndpoint.Set($"http://{silent.LocalEndpoint}");
        PlayUnit(static token => APIHelper.Get<string>("tips", NetworkConnections.Service.Mirevo, token));
        _app.App.RunUntil(silent.Pending);
        using var connection = silent.AcceptTcpClient();
        // Waits until bytes of the request have arrived, so that the step is left in the middle of
        // a request and not before it.
        _app.App.RunUntil(() => connection.Available > 0);

        _app.Sequencer.CurrentStep!.OnExit("exit");
        // Reading to the end completes only when the other side closes the connection, which shows
        // that the cancelled request has let go of it.
        var reading = connection.GetStream().CopyToAsync(Stream.Null);
        _app.App.RunUntil(() => reading.IsCompleted);
        Assert.Equal("unit 2", _app.CurrentStep);
        Assert.Empty(_app.App.Errors);
    }

    private void PlayUnit(Func<CancellationToken, Task> work) =>
        _app.Sequencer.PushStackAndPlay(Sample.Graph("unit", new AskingStep(work), new WaitingStep()));

    /// <summary>
    /// Fails the pending work, expects exactly one error after a frame and presses its first
    /// button. The caller then checks where that leads.
    /// </summary>
    private void FailAndLeave()
    {
        _answer.SetException(new IOException("No answer"));
        _app.App.RunFrame();
        var error = Assert.Single(_app.App.Errors);
        Assert.Contains("E022", error.Message);
        error.Pressed(0);
    }

    private sealed class AskingStep(Func<CancellationToken, Task> work) : StepNode
    {
        public override void OnEnter()
        {
            base.OnEnter();
            Visit.Run(async visit =>
            {
                await work(visit.Token);
                // Goes through the visit and not the step, so that an answer which comes too late
                // is dropped.
                visit.OnExit("exit");
            });
        }
    }
}

using Mirevo.Sessions.Reporting;

namespace Mirevo.App.Tests.Sessions.Reporting;

public sealed class EventQueueTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void WhatComesBackGoesOutBeforeWhatWasKeptMeanwhile()
    {
        var sent = new List<int>();
        var queue = new QueueBatchingHandler<int>(3, 10, 1000, static _ => null, static () => true);
        queue.Push(1);
        queue.ProcessQueue(sent.AddRange, 3);
        queue.Push(2);
        queue.Store();

        queue.Return([1]);
        sent.Clear();
        queue.ProcessQueue(sent.AddRange, 6);

        Assert.Equal([1, 2], sent);
    }
}

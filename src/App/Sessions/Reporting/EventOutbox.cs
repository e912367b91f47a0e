using Mirevo.Backend.Client;
using Mirevo.Engine.Timing;

namespace Mirevo.Sessions.Reporting;

/// <summary>Learning events on their way to the backend: one batch after another, oldest first.</summary>
internal sealed class EventOutbox
{
    private const float BatchInterval = 3;
    private const int BatchSize = 10;
    private const int QueueSize = 1000;

    private readonly QueueBatchingHandler<Event> _waiting = new(
        BatchInterval, BatchSize, QueueSize, static item => item.SessionID, static () => AppSettings.CanReport);

    /// <summary>Sent, but not answered yet. The next batch waits for it, so that events arrive in order.</summary>
    private IReadOnlyList<Event>? _onTheWay;
    private float _gameTime;

    public void Add(Event item) => _waiting.Push(item);

    /// <summary>Takes events that go out before the others.</summary>
    public void Return(IReadOnlyList<Event> events) => _waiting.Return(events);

    /// <summary>Sends a batch if it is time for one.</summary>
    /// <param name="gameTime">Seconds.</param>
    public void Update(float gameTime)
    {
        _gameTime = gameTime;
        if (_onTheWay is null)
            _waiting.ProcessQueue(SendBatch, gameTime);
    }

    /// <summary>Sends a batch before its time.</summary>
    public void Flush(float gameTime) => Update(gameTime + BatchInterval);

    /// <summary>Puts what waits where the next start finds it.</summary>
    public void Keep() => _waiting.Store();

    /// <summary>Also keeps what nobody has confirmed yet: rather twice than never.</summary>
    public void KeepAll()
    {
        _waiting.Return(_onTheWay ?? []);
        _onTheWay = null;
        Keep();
    }

    private void SendBatch(IReadOnlyList<Event> batch) => SendAsync(batch).Forget("Sending events");

    private async Task SendAsync(IReadOnlyList<Event> batch)
    {
        MVLogger.Log($"MRXReporting: ProcessQueue {batch.Count} events", LogClassification.Network);
        _onTheWay = batch;
        var reply = await DirectCalls.Post(PostSessionEventRequest.Url(), RequestHeaders.Full(), MakeBody(batch));
        string status = reply.HasArrived ? "Ok" : "Fail";
        MVLogger.Log($"MRXReporting Post request completed with status: {status}", LogClassification.Network);
        if (_onTheWay != batch)
            return; // Kept for the next start.
        _onTheWay = null;
        if (reply.HasArrived)
            _waiting.Finish(batch);
        else
            TryAgainOrDrop(batch, reply);
    }

    private static PostSessionEventRequest MakeBody(IReadOnlyList<Event> batch)
    {
        // Events of older versions do not say where they belong.
        string session = batch[0].SessionID ?? ReportingManager.Handler.GetCurrentSession();
        return new($"{AppSettings.Platform}", session, [.. batch.Select(static item => item with { SessionID = null })]);
    }

    /// <summary>Events that the backend cannot read it would refuse again. All others arrive one day.</summary>
    private void TryAgainOrDrop(IReadOnlyList<Event> batch, RestReply reply)
    {
        MVLogger.Warning("Reporting", $"{batch.Count} events {(reply.IsRefused ? "were refused" : "wait")}: {reply.Message}");
        if (reply.IsRefused)
            _waiting.Finish(batch);
        else if (reply.Status is >= 400 and < 500)
            _waiting.Postpone(batch, _gameTime);
        else
            _waiting.Return(batch);
        _waiting.Secure(); // The backend may be away for long.
    }
}

/*
 * Checks that queued events are kept, ordered, retried and confirmed across restarts. A batch
 * handed to the callback of ProcessQueue stays open until it is finished, returned or postponed.
 * Queues made by Make share the same storage, so building a second one after Store acts as a
 * restart of the application. Times are passed in by the tests, mostly in steps of 3, so nothing
 * waits for a real clock.
 */
using Mirevo.Sessions.Reporting;

namespace Mirevo.App.Tests.Sessions.Reporting;

public sealed class EventQueueTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void WhatComesBackGoesOutBeforeWhatWasKeptMeanwhile()
    {
        var sent = new List<string>();
        var queue = Make();
        string first = "1";
        queue.Push(first);
        queue.ProcessQueue(sent.AddRange, 3);
        queue.Push("2");
        queue.Store();

        // "1" was handed out but never confirmed, while "2" was stored after it; coming back, "1"
        // must regain its place in front.
        queue.Return([first]);
        sent.Clear();
        queue.ProcessQueue(sent.AddRange, 6);

        Assert.Equal(["1", "2"], sent);
    }

    [Fact]
    public void WhatWaitsOutlivesAReset()
    {
        var sent = new List<string>();
        var queue = Make();
        queue.Push("1");
        queue.Store();
        SecurePlayerPrefs.SetString("account", "Robin's");

        AppSettings.Reset();
        _app.Restart();

        Make().ProcessQueue(sent.AddRange, 3);
        Assert.Equal(["1"], sent);
        // The reset must really have wiped the account, or the surviving event would prove
        // nothing.
        Assert.False(SecurePlayerPrefs.HasKey("account"));
    }

    /// <summary>Killed after each number of batches, confirmed or not, and started again.</summary>
    [Fact]
    public void NothingThatWaitedIsLostWheneverTheApplicationIsKilled()
    {
        // The range begins with a kill before anything is sent and runs on past the point where
        // the queue is empty.
        for (int batches = 0; batches <= 31; batches++)
        {
            var arrived = new HashSet<string>();
            var offline = Make();
            for (int i = 0; i < 300; i++)
                offline.Push($"{i}");
            offline.Store();

            var killed = Make();
            for (int i = 0; i < batches; i++)
            {
                killed.ProcessQueue(batch =>
                {
                    if (i == batches - 1)
                        return; // On its way when the end comes.
                    // The last batch stays unconfirmed, so the next queue has to send it again.
                    // Arrivals are a set, so an event sent twice counts once.
                    arrived.UnionWith(batch);
                    killed.Finish(batch);
                }, 3 * (i + 1));
            }

            var next = Make();
            for (int i = 1; i < 40; i++)
            {
                next.ProcessQueue(batch =>
                {
                    arrived.UnionWith(batch);
                    next.Finish(batch);
                }, 3 * i);
            }
            Assert.Equal(300, arrived.Count);
            // Confirmed events must be gone from storage too: a fresh queue that still sends
            // anything fails here.
            Make().ProcessQueue(static _ => Assert.Fail("Everything has arrived."), 3);
        }
    }

    [Fact]
    public void ARefusedBatchWaitsLongerEachTimeAndHoldsUpNothing()
    {
        var attempts = new List<float>();
        int others = 0;
        var queue = Make();
        queue.Push("refused");
        for (float time = 3; time < 300; time += 3)
        {
            queue.ProcessQueue(
                batch =>
                {
                    if (batch[0] == "refused")
                    {
                        attempts.Add(time);
                        queue.Postpone(batch, time);
                    }
                    else
                    {
                        others++;
                    }
                },
                time);
            if (time % 2 == 0)
                queue.Push("fine");
        }
        // The gaps fit a wait that doubles from 30. The retry due at 33 finds that turn taken by a
        // "fine" and goes at 36; then 36 + 60 = 96 and 96 + 120 = 216.
        Assert.Equal([3, 36, 96, 216], attempts);
        // One "fine" is pushed at 6, 12 and so on up to 294, which makes 49, and the last goes out
        // at 297.
        Assert.Equal(49, others);
    }

    /// <summary>The server was busy, or did not know the learner any more.</summary>
    [Fact]
    public void WhatWasToWaitIsKeptWhenTheApplicationEnds()
    {
        var queue = Make();
        queue.Push("refused");
        queue.ProcessQueue(batch => queue.Postpone(batch, 3), 3);
        queue.Store();

        var sent = new List<string>();
        Make().ProcessQueue(sent.AddRange, 3);
        // The new queue sends it at time 3 already, so the event is kept but its wait is not.
        Assert.Equal(["refused"], sent);
    }

    private static QueueBatchingHandler<string> Make() => new(3, 10, 1000, static _ => null, static () => true);
}

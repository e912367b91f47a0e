/*
 * Pins down how the event queue treats its capacity, callbacks that add events or throw, and
 * writers on other threads, each test with a queue of its own.
 */
using Mirevo.Voice;

namespace Mirevo.App.Tests.Voice;

public sealed class EventQueueTests
{
    [Fact]
    public void AFullQueueRefusesNewEventsAndKeepsTheOldOnes()
    {
        var queue = new EventQueue<string>(2);
        Assert.Equal([true, true, false], new[] { "a", "b", "c" }.Select(queue.Enqueue).ToArray());
        Assert.Equal(["a", "b"], queue.DequeueAll());
        Assert.True(queue.IsEmpty);
    }

    [Fact]
    public void EventsThatComeMeanwhileAreHandledInTheSameCall()
    {
        var queue = new EventQueue<int>(0);
        queue.Enqueue(3);
        var handled = new List<int>();
        int count = queue.ProcessAll(number =>
        {
            handled.Add(number);
            if (number > 0)
                queue.Enqueue(number - 1);
        });
        Assert.Equal(4, count);
        Assert.Equal([3, 2, 1, 0], handled);
    }

    [Fact]
    public void ABatchAndAFailingCallbackLeaveTheRest()
    {
        var queue = new EventQueue<int>(0);
        for (int i = 0; i < 4; i++)
            queue.Enqueue(i);
        Assert.Equal(0, queue.ProcessBatch(static _ => { }, 0));
        Assert.Equal(1, queue.ProcessBatch(static _ => { }, 1));
        // The batch of one took 0. The failing callback gets 1, which is gone by the time it
        // throws, so 2 and 3 remain.
        Assert.Throws<FormatException>(() => queue.ProcessAll(static _ => throw new FormatException()));
        Assert.Equal([2, 3], queue.ToArray());
    }

    [Fact]
    public void NothingIsLostBetweenThreads()
    {
        var queue = new EventQueue<int>(0);
        long sum = 0;
        var writers = Enumerable.Range(0, 4).Select(_ => new Thread(() =>
        {
            for (int i = 1; i <= 10_000; i++)
                queue.Enqueue(i);
        })).ToList();
        writers.ForEach(static writer => writer.Start());
        // Writers are asked about before the queue: the other way round, one could add its last
        // number and end between the two questions, and that number would be missing from the sum.
        while (writers.Exists(static writer => writer.IsAlive) || !queue.IsEmpty)
            queue.ProcessAll(number => sum += number);
        Assert.Equal(4 * 50_005_000L, sum);
    }
}

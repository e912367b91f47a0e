/*
 * Checks that MVLogger takes messages from any thread without losing or reordering those of one
 * thread, and that an entry keeps the time of its making. Messages logged on other threads are
 * looked at only after the world has run a frame.
 */
using System.Globalization;
using Mirevo.Engine;

namespace Mirevo.App.Tests.Core;

public sealed class LogTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AHundredThreadsThatLogAtOnceLoseNothing()
    {
        const int Each = 50;
        var heard = new List<string>();
        // The list needs no lock, as listeners must be called on the world's thread, whichever
        // thread logged.
        MVLogger.OnLog += (message, _) =>
        {
            Assert.True(World.IsOnThisThread);
            heard.Add(message);
        };

        var threads = Enumerable.Range(0, 100).Select(static thread => new Thread(() =>
        {
            for (int line = 0; line < Each; line++)
                MVLogger.Log($"{thread} {line}", LogClassification.Voice);
        })).ToList();
        threads.ForEach(static thread => thread.Start());
        threads.ForEach(static thread => thread.Join());
        _app.RunFrame();

        Assert.Equal(100 * Each, _app.Lines.Count);
        Assert.Equal(100 * Each, MVLogger.GetLogs(LogClassification.Voice).Count);
        // Threads may mix, but within each one the numbers must run from 0 to 49 in order.
        foreach (var ofOneThread in heard.GroupBy(static message => message.Split(' ')[0], static message => message.Split(' ')[1]))
            Assert.Equal(Enumerable.Range(0, Each), ofOneThread.Select(static line => int.Parse(line, CultureInfo.InvariantCulture)));
        // A listener whose assertion fails adds nothing, so this count would then fall short of
        // 5000.
        Assert.Equal(100 * Each, heard.Count);
    }

    [Fact]
    public void AnEntryHasTheTimeWhenItWasMade()
    {
        _app.Run(60);
        var before = _app.World.Clock.UtcNow;
        var thread = new Thread(static () => MVLogger.Log("late", LogClassification.Warning));
        thread.Start();
        thread.Join();
        _app.Run(60);

        Assert.Equal(new LogEntry(LogClassification.Warning, "late", before), MVLogger.GetAllLogs()[^1]);
        Assert.DoesNotContain(_app.Lines, static line => line.Text == "late"); // Warnings are for the developer panels.
    }
}

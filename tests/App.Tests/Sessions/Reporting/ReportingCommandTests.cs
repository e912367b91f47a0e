/*
 * Runs the console command TESTREPORTING against a test backend while a session named "playing" is
 * current, and checks that the reports arrive without replacing that session.
 */
using Mirevo.Sessions.Reporting;

namespace Mirevo.App.Tests.Sessions.Reporting;

public sealed class ReportingCommandTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    public ReportingCommandTests()
    {
        _app.Launch();
        _app.RunFrame();
        _backend = new TestBackend(_app);
    }

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void DevelopersSeeReportsArriveWhileAUnitPlaysOn()
    {
        ReportingManager.Handler.ResumeSession("playing", null);

        _app.World.Services.Get<DeveloperConsole>().Execute("TESTREPORTING talk");

        // The first wait is for what the backend has received, the second for what the application
        // has learned of it. Only then is the command over and the current session worth
        // comparing.
        _app.RunUntil(() => _backend.Log.Exists(static line => line.EndsWith(": read, clicked", StringComparison.Ordinal)));
        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.EndsWith("reported: Ok", StringComparison.Ordinal)));
        Assert.Equal("playing", ReportingManager.Handler.GetCurrentSession());
        Assert.Contains(_backend.Log, static line => line.EndsWith("state of 0 characters, skipped False", StringComparison.Ordinal));
    }
}

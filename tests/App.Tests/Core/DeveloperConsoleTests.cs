/*
 * Checks the text commands of the DeveloperConsole, which Execute takes as a line and answers in
 * the log. The first test compares answers, including those to wrong input; the second follows
 * RESTART until a new launcher stands in place of the old one.
 */
using Mirevo.Launch;

namespace Mirevo.App.Tests.Core;

public sealed class DeveloperConsoleTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData("setconfig colour blue", "Set colour = blue")]
    [InlineData("SETCONFIG Mirevo/apikey secret", "Set Mirevo/apikey = ***")]
    [InlineData("SETCONFIG tracker/token secret", "Set tracker/token = ***")]
    [InlineData("SETCONFIG colour", "SETCONFIG takes 2 arguments, not 1")]
    [InlineData("RESETCONFIG 7", "There is no layer 7")]
    [InlineData("JUMP", "There is no command JUMP; HELP shows all")]
    public void CommandsAnswerInTheLog(string line, string answer)
    {
        _app.World.Services.Get<DeveloperConsole>().Execute(line);
        // Command names work in either case. Values of keys such as "apikey" and "token" are
        // masked, so they do not reach the log.
        Assert.Equal(answer, Assert.Single(_app.Lines).Text);
    }

    [Fact]
    public void RestartBuildsTheFirstSceneAnew()
    {
        _app.Launch();
        _app.RunFrame();
        // Kept for comparison, since the wait below ends when Instance is a different object.
        var launcher = ApplicationLauncher.Instance;
        ConfigManager.Set("mine", "kept");

        _app.World.Services.Get<DeveloperConsole>().Execute("RESTART");
        _app.RunUntil(() => ApplicationLauncher.Instance != launcher);
        // RESTART rebuilds the scene but leaves values set during this run alone.
        Assert.Equal("kept", ConfigManager.Get("mine"));
        Assert.Equal(1, ScreenFade.Active!.Amount, tolerance: 0.1f);
    }
}

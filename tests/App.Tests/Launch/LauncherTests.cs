/*
 * Launches the application, restarts it with other arguments and launches it again, to see what
 * outlives a start: preferences, stored sessions, the account and the learner's choices. Keep
 * writes one preference and one session beforehand; after Restart and Launch the tests read them
 * back through ConfigManager and ScenarioManager. xUnit makes a new instance for each test, so
 * each has a TestApp of its own, which Dispose ends.
 */
using Mirevo.Launch;

namespace Mirevo.App.Tests.Launch;

public sealed class LauncherTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AnotherDeploymentOptionWipesPreferencesOnce()
    {
        _app.Deployments.Add(new DeploymentOptions { ID = "school", LaunchGraph = "launch" });
        _app.Launch();
        Keep("first");

        _app.Restart("deploymentOption=school");
        _app.Launch();
        Assert.Equal("school", ConfigManager.Get("id"));
        Assert.Null(ConfigManager.Get("mine"));
        Assert.Empty(ScenarioManager.LoadSessionsFromLocalStorage());
        // Stored under the new option, so that the next start with the same option shows that only
        // a change of option wipes.
        Keep("second");

        _app.Restart("deploymentOption=school");
        _app.Launch();
        Assert.Equal("second", ConfigManager.Get("mine"));
        Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage());
    }

    [Fact]
    public void TheUsualDeploymentOptionIsNoOtherOneByItsName()
    {
        _app.Launch();
        Keep("value");
        // The first round names the option that already applies, the second names none. Neither is
        // a change, so "mine" has to survive both.
        foreach (string[] arguments in new string[][] { ["deploymentOption=localhost-demo"], [] })
        {
            _app.Restart(arguments);
            _app.Launch();
            Assert.Equal("value", ConfigManager.Get("mine"));
        }
    }

    [Fact]
    public void AnUnknownDeploymentOptionIsLoggedAndWipesNothing()
    {
        _app.Launch();
        Keep("value");

        // No option has this ID, so the launch falls back to localhost-demo, and the log has to
        // repeat the mistyped name.
        _app.Restart("deploymentOption=schol");
        _app.Launch();
        Assert.Equal("localhost-demo", ConfigManager.Get("id"));
        Assert.Equal("value", ConfigManager.Get("mine"));
        Assert.Contains(_app.Lines, line => line.Text.Contains("schol"));
    }

    [Fact]
    public void TheAccountOfAnOlderVersionIsTakenOver()
    {
        AppSettings.Persistent.AccountID = "school-7";
        AppSettings.Save();
        _app.Restart();
        _app.Launch();
        Assert.True(Keys.TryUpgrade.Value);
        Assert.Equal("school-7", AppSettings.Persistent.AccountID);
        Assert.Equal(2, Preferences.GetInt("prefsVersion"));
    }

    [Fact]
    public void ChoicesOfTheLearnerWinOverTheDefaults()
    {
        _app.Launch();
        Keys.Photosensitivity.Set(true, Layer.Persistent);
        ConfigManager.SavePersistent();

        _app.Restart();
        _app.Launch();
        Assert.True(Keys.Photosensitivity.Value);
        // Nobody has set this one, so it shows that a stored choice leaves the other defaults as
        // they are.
        Assert.True(Keys.HeadMovement.Value);
    }

    [Fact]
    public void ARestartEndsPausesAndForgetsWhatWasChosen()
    {
        _app.Launch();
        _app.RunFrame();
        ContentTracker.Current.SelectedUnitID = "first-minute";
        SomePanel.Open();
        // Stops the clock on top of the panel's soft pause; a time scale of 1 after the restart
        // shows that both are gone.
        PauseControl.SetHard(true);
        ApplicationLauncher.RestartApp();
        _app.RunFrame();
        Assert.Null(ContentTracker.Current.SelectedUnitID);
        Assert.False(AppSettings.SoftPaused);
        Assert.Equal(1, _app.World.Clock.TimeScale);
    }

    [Theory]
    [InlineData("5.12.3", "5.12")]
    [InlineData("5.12.3.1", "5.12")]
    [InlineData("5.12", "5.0")]
    [InlineData("512", "undefined")]
    public void ContentIsComparedByMajorAndMinorVersion(string version, string expected) =>
        Assert.Equal(expected, ApplicationHelper.GetMajorMinor(version));

    private static void Keep(string value)
    {
        ConfigManager.Set("mine", value, Layer.Persistent);
        ConfigManager.SavePersistent();
        ScenarioManager.SaveSessionToLocalStorage(Session.ForLearner("first-minute", null, null));
    }
}

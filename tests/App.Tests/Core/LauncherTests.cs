/*
 * Checks what the deploymentOption argument does to saved preferences over several starts of the
 * same TestApp. Each step restarts the app, launches it and then looks at ConfigManager.
 */
namespace Mirevo.App.Tests.Core;

public sealed class LauncherTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AnotherDeploymentOptionWipesPreferencesOnce()
    {
        _app.Deployments.Add(new DeploymentOptions { Id = "school", LaunchGraph = "launch" });
        _app.Launch();
        Keep("first");

        _app.Restart("deploymentOption=school");
        _app.Launch();
        Assert.Equal("school", ConfigManager.Get("id"));
        Assert.Null(ConfigManager.Get("mine"));
        Keep("second");

        // The option is the same as at the last start, so "second" must survive; only a change of
        // option wipes.
        _app.Restart("deploymentOption=school");
        _app.Launch();
        Assert.Equal("second", ConfigManager.Get("mine"));
    }

    [Fact]
    public void AnUnknownDeploymentOptionIsLoggedAndWipesNothing()
    {
        _app.Launch();
        Keep("value");

        _app.Restart("deploymentOption=schol");
        _app.Launch();
        Assert.Equal("localhost-demo", ConfigManager.Get("id"));
        Assert.Equal("value", ConfigManager.Get("mine"));
        Assert.Contains(_app.Lines, line => line.Text.Contains("schol"));
    }

    private static void Keep(string value)
    {
        // Saved at once, so that the next start has a value to keep or to wipe.
        ConfigManager.Set("mine", value, Layer.Persistent);
        ConfigManager.SavePersistent();
    }
}

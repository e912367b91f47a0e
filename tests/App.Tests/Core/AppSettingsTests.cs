/*
 * Checks how AppSettings turns configuration text into typed values and which layer it obeys. The
 * tests write through Keys or the AppSettings setters and read back through AppSettings. xUnit
 * builds a new instance for every test case, so settings are written against a fresh TestApp that
 * Dispose ends.
 */
namespace Mirevo.App.Tests.Core;

public sealed class AppSettingsTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData("shared1", UsageMode.Shared1, false)]
    [InlineData("personal", UsageMode.Personal, false)]
    [InlineData("Shared1", UsageMode.Personal, true)]
    public void TheUsageModeIsReadExactly(string text, UsageMode expected, bool warns)
    {
        Keys.UsageMode.Set(text);
        Assert.Equal(expected, AppSettings.GetUsageMode());
        // Case matters: "Shared1" is not "shared1", so it falls back to Personal, and the log
        // quotes the refused text.
        Assert.Equal(warns, _app.Lines.Any(line => line.Text == $"Unknown usage mode '{text}'"));
    }

    [Theory]
    [InlineData("kiosk", OperationModes.Kiosk)]
    [InlineData("KIOSK", OperationModes.Normal)]
    [InlineData("1", OperationModes.Kiosk)]
    [InlineData("", OperationModes.Normal)]
    public void TheOperationModeIsNormalUnlessSaidOtherwise(string text, OperationModes expected)
    {
        Keys.OperationMode.Set(text);
        Assert.Equal(expected, AppSettings.OperationMode);
    }

    [Fact]
    public void AnOperationModeOfThisRunHidesTheKeptOne()
    {
        Keys.OperationMode.Set("normal", Layer.Persistent);
        AppSettings.OperationMode = OperationModes.Kiosk;
        // The setter wrote "kiosk" to the volatile layer; clearing it uncovers the persistent
        // "normal", so KioskMode turns false.
        Assert.Equal("kiosk", ConfigManager.Get(Keys.OperationMode, layer: Layer.Volatile));
        AppSettings.ClearLocalOperationMode();
        Assert.False(AppSettings.KioskMode);
    }

    [Fact]
    public void AComputerForOneUnitIsStillThatAfterARestart()
    {
        Keys.KioskMode.Set(true, Layer.Persistent);
        Assert.True(AppSettings.KioskMode);
    }

    [Fact]
    public void NothingStopsTimeWhileAPanelHoldsTheFlow()
    {
        AppSettings.HardPauseAllowed = true;
        Assert.True(AppSettings.HardPauseAllowed);
        // Opening the panel is enough to turn the getter false, though nobody set the property
        // again.
        SomePanel.Open();
        Assert.False(AppSettings.HardPauseAllowed);
    }
}

/*
 * Tests the panel that checks the system's services, and the hidden way into developer mode that
 * it contains. The constructor sets up a backend and a deployment before it makes and shows the
 * panel, whose checks then run as time is advanced. Count reads the state of the checks from the
 * texts on display.
 */
using Mirevo.DevTools;
using Mirevo.DevTools.Mode;
using Mirevo.LocalServices;
using Mirevo.UI;

namespace Mirevo.App.Tests.DevTools;

public sealed class SystemInformationTests : IDisposable
{
    /// <summary>
    /// The number of checks on the panel. After a run the three results have to add up to it: 3 + 2
    /// + 1.
    /// </summary>
    private const int Checks = 6;

    private readonly TestApp _app = new();
    private readonly TestBackend _backend;
    private readonly SystemInformationUI _panel;

    public SystemInformationTests()
    {
        _backend = new TestBackend(_app);
        _app.Deployments[0].MakeCurrent();
        _backend.Connect();
        _panel = SystemInformationUI.Make(DialogStage.AddTo(new SceneObject("Screen"), order: 0));
        _panel.Show();
    }

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void ChecksRunOneAfterTheOtherWhateverFails()
    {
        AppSettings.Persistent.AccountID = "school";
        // One unavailable service makes two checks fail, and the others still get their result.
        _backend.Faults.Add(new Fault { Path = "/hello", Status = 503 });
        Assert.Equal(Checks, Count("Loading..."));
        _app.RunUntil(() => Count("Loading...") == 0);
        Assert.Equal(3, Count("Works"));
        Assert.Equal(2, Count("Does not work"));
        Assert.Equal(1, Count("N/A"));
        Assert.Contains(_app.Lines, static line => line.Text.Contains("service does not answer") && line.Text.Contains("503"));
        Assert.NotNull(_app.Find(IdentifierUtils.FormatShortIdentifier("school", AppSettings.DeviceID)));

        // Showing the panel again starts afresh, with the old results gone.
        _panel.HideImmediate();
        _panel.Show();
        Assert.Equal(Checks, Count("Loading..."));
    }

    /// <summary>
    /// The checks wait a moment after opening. Closed after 0.8 seconds, the panel sends no
    /// request, and its rows stay at their first text.
    /// </summary>
    [Fact]
    public void ClosedWithinASecondItChecksNothing()
    {
        _app.Run(0.8);
        _app.Press("Close");
        _app.Run(3);
        Assert.False(_panel.Visible);
        Assert.DoesNotContain(_backend.Log, static line => line.Contains("hello"));
        Assert.Equal(Checks, Count("Loading..."));
    }

    /// <summary>
    /// One press comes before the loop, so five pauses make six presses. A pause of 1.2 seconds
    /// starts the count again: behind it five more presses are needed, as in the fourth row. After
    /// six the count also restarts, so 11 presses leave the mode on and 12 switch it off again.
    /// </summary>
    [Theory]
    [InlineData(true, 0.9, 0.9, 0.9, 0.9, 0.9)]
    [InlineData(false, 0.2, 0.2, 0.2, 0.2)]
    [InlineData(false, 0.2, 0.2, 0.2, 0.2, 1.2)]
    [InlineData(true, 1.2, 0.2, 0.2, 0.2, 0.2, 0.2)]
    [InlineData(true, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1)]
    [InlineData(false, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1)]
    public void SixQuickPressesOnTheVersionSwitchDeveloperMode(bool isOn, params double[] pauses)
    {
        var version = _app.World.Scenes.Find<DebugModeButton>()!.Object.Get<Button>();
        version.Clicked.Raise();
        foreach (double pause in pauses)
        {
            _app.RunFrame(pause);
            version.Clicked.Raise();
        }
        Assert.Equal(isOn, Keys.DeveloperMode.Value);
        _app.Restart();
        // Holds for all rows: the mode does not outlast a restart.
        Assert.False(Keys.DeveloperMode.Value);
    }

    [Fact]
    public void DevelopersGetInOnlyWhereTheyAreAllowed()
    {
        // The panel from the constructor was made while the button was allowed, so it is replaced
        // by one made under the changed deployment.
        _panel.Object.Destroy();
        (_app.Deployments[0] with { CanActivateDebugMode = false }).MakeCurrent();
        SystemInformationUI.Make(DialogStage.AddTo(new SceneObject("Screen"), order: 0)).Show();
        _app.RunFrame();
        Assert.Null(_app.World.Scenes.Find<DebugModeButton>());
    }

    /// <summary>
    /// The name is the first 16 hex digits of an HMAC-SHA256 in groups of four, with the first
    /// argument as key and the second as message.
    /// </summary>
    [Fact]
    public void TheShortNameOfADeviceIsTheStartOfItsDigest() =>
        Assert.Equal("f7bc-83f4-3053-8424", IdentifierUtils.FormatShortIdentifier("key", "The quick brown fox jumps over the lazy dog"));

    /// <summary>
    /// Includes inactive objects, so the rows can still be counted when the panel is hidden.
    /// </summary>
    private int Count(string text) => _panel.Object.FindAllInChildren<Text>(inactive: true).Count(one => one.Value == text);
}

/*
 * Works the developer menu and its console inside a running application, and reads the outcome
 * from panels, settings and files. Open brings up the debug panel at a given tab, while Console
 * runs commands as if they had been typed. The tests cover sending and showing the log, switches
 * and overlays, deleting the stored data and reloading texts. Files are written below the test's
 * own folder, which also holds what the local services receive.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.Core.Content;
using Mirevo.DevTools.Logs;
using Mirevo.DevTools.Mode;
using Mirevo.Menus.Hub;

namespace Mirevo.App.Tests.DevTools;

public sealed class DeveloperMenuTests : IDisposable
{
    private readonly UnitApp _app = new("good");

    private TestApp App => _app.App;

    private DeveloperConsole Console => App.World.Services.Get<DeveloperConsole>();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ALogThatCannotBeSentSaysSoAndCanBeSentLater()
    {
        Open("Steps");
        var panel = App.World.Scenes.Find<DebugStepsPanel>()!;
        var send = App.FindButton("Send to Mirevo Desk")!;
        // The callback runs while the service is down, so the first upload has to fail. Waiting
        // for both the button and the last line ensures that the attempt is over before the
        // service returns.
        _app.Backend.Restart(whileGone: () =>
        {
            send.Clicked.Raise();
            App.RunUntil(() => send.IsInteractable && panel.Log.EndsWith("Finished", StringComparison.Ordinal));
        });
        // Compares the last three lines, since what was logged before them is not the subject
        // here.
        Assert.Collection(
            panel.Log.Split('\n')[^3..],
            static line => Assert.EndsWith("Please Wait..", line),
            static line => Assert.Contains("Uploaded Failed.", line),
            static line => Assert.EndsWith("Finished", line));

        send.Clicked.Raise();
        App.RunUntil(() => panel.Log.Contains("Upload complete."));
        // Single also proves that the failed attempt left no file behind.
        string log = File.ReadAllText(Assert.Single(Directory.GetFiles(Path.Combine(App.Folder, "services", "logs"))));
        Assert.Contains("[Step] Starting to play the graph launch", log);
    }

    [Fact]
    public void ALongLogIsSetAsSomebodyScrollsUp()
    {
        MVLogger.ClearAllLogs();
        for (int i = 0; i < 2000; i++)
            MVLogger.Log($"<b>Entry</b> {i}", LogClassification.Transcript);
        // Taken before the clock moves on by an hour, so the panel has to show when an entry was
        // logged and not when it was opened.
        string first = DebugLogFormatter.GetTimeStamp(App.World.Clock.UtcNow.ToLocalTime());
        App.Time.Advance(3600);
        Open("Log");
        var panel = App.World.Scenes.Find<DebugDisplayLogPanel>()!;
        Assert.StartsWith(first, panel.Log);
        // The closing tag and the line break keep entry 0 from being mistaken for one such as 10.
        // The oldest entry has no text yet, because the panel begins with the newest ones.
        Assert.Null(FindLine("/b> 0\n"));
        Assert.NotNull(FindLine("/b> 1999"));

        var view = panel.Object.FindInChildren<ScrollView>()!;
        // Staying at the top for many frames lets the panel add older entries bit by bit; 200
        // frames are ample for 2000 entries.
        for (int i = 0; i < 200; i++)
        {
            view.Offset = 0;
            App.RunFrame();
        }
        Assert.NotNull(FindLine("/b> 0\n"));
        MVLogger.Log("And this one now");
        // No frame is run in between: a new entry has to appear as soon as it is logged.
        Assert.NotNull(FindLine("And this one now"));

        Text? FindLine(string part) => panel.Object.FindAllInChildren<Text>().Find(text => text.Value.Contains(part));
    }

    [Fact]
    public void OnboardingCanOnlyBeSwitchedInTheMainMenu()
    {
        var profile = UserProfileManager.Instance!.UserProfile;
        // Nothing is being played yet, so the command takes effect and the profile counts as not
        // onboarded.
        Console.Execute("ToggleOnboarding");
        Assert.False(profile.CompletedOnboarding);
        _app.Play("good");
        Open("Log");
        var toggle = App.Find("Onboarding to come")!.Object.Parent!.FindInChildren<Switch>()!;
        Assert.True(toggle.IsOn);
        // Within a unit the switch has to spring back to on and the profile must stay as it was.
        toggle.IsOn = false;
        Assert.True(toggle.IsOn);
        Assert.False(profile.CompletedOnboarding);
    }

    [Fact]
    public void AllCommandsOfDevelopersCanBeTyped()
    {
        foreach (string overlay in new[] { "Info", "Video", "Shortcut", "LLM" })
            Console.Execute($"Toggle{overlay}Overlay");
        Console.Execute("ToggleTerminal");
        // The surplus word keeps the command from running, as the unchanged setting shows below;
        // without it the same command works.
        Console.Execute("UnlockAllUnits now");
        App.RunFrame();
        Assert.All(DebugModeController.Instance!.Object.Children, static overlay => Assert.True(overlay.ActiveSelf));
        Assert.False(Keys.UnlockUnits.Value);
        Console.Execute("UnlockAllUnits");
        Assert.True(Keys.UnlockUnits.Value);
    }

    [Fact]
    public void DeletingAllDataStaysWithinTheApplicationsFolder()
    {
        string data = App.World.Services.Get<ApplicationFolders>().PersistentData;
        string outside = Directory.CreateDirectory(Path.Combine(App.Folder, "outside")).FullName;
        File.WriteAllText(Path.Combine(outside, "photo.jpg"), "mine");
        Directory.CreateDirectory(Path.Combine(data, "old"));
        File.WriteAllText(Path.Combine(data, "old", "session.json"), "{}");
        // A link inside the data leads to a folder outside. Deleting must remove the link without
        // following it, or the photo would be lost.
        Directory.CreateSymbolicLink(Path.Combine(data, "old", "link"), outside);

        Console.Execute("DeleteAllPersistantData");
        Assert.False(Directory.Exists(data));
        Assert.True(File.Exists(Path.Combine(outside, "photo.jpg")));
    }

    [Fact]
    public void TextsAreReadAgainUnlessOneIsDamaged()
    {
        string folder = Path.Combine(App.Folder, "terms");
        Write("first", """{ "hello": "Hello" }""");
        Write("second", """{ "bye": "Goodbye" }""");
        var book = TermBook.Load(folder);
        Write("first", """{ "hello": "Good morning" }""");
        book.Refresh(folder);
        Assert.Equal("Good morning", book.GetText("hello", "en"));

        // One source is valid and the other is cut off. The refresh throws and the valid change is
        // not taken over either, so the book keeps its former state as a whole.
        Write("first", """{ "hello": "Good evening" }""");
        Write("second", """{ "bye": """);
        Assert.Throws<ContentException>(() => book.Refresh(folder));
        Assert.Equal("Good morning", book.GetText("hello", "en"));

        void Write(string source, string text)
        {
            Directory.CreateDirectory(Path.Combine(folder, source));
            File.WriteAllText(Path.Combine(folder, source, "en.json"), text);
        }
    }

    private void Open(string tab)
    {
        ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.Debug);
        // Gives the panel half a second to open before its tab is pressed; the frame afterwards
        // lets the tab build its content.
        App.Run(0.5);
        App.Press(tab);
        App.RunFrame();
    }
}

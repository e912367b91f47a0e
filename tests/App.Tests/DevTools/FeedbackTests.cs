/*
 * Sends fault reports from a playing unit to a local service and inspects the folders that arrive
 * there. The constructor does the common part: it turns on developer mode, starts the unit,
 * replaces the taking of the screenshot and opens the tool. Send then fills in the comment and
 * presses the button, and FindReports lists what was received. Faults added to the backend make
 * single requests fail.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.DevTools.Reports;
using Mirevo.LocalServices;

namespace Mirevo.App.Tests.DevTools;

/// <summary>Developers report a fault from within a unit.</summary>
public sealed class FeedbackTests : IDisposable
{
    /// <summary>
    /// The colon, the slash and the question mark become underscores in the folder's name, while
    /// the text inside the report keeps them.
    /// </summary>
    private const string Comment = "Anna: looks/away?";

    private readonly UnitApp _app = new("good");

    public FeedbackTests()
    {
        Keys.DeveloperMode.Set(true);
        _app.Play("good");
        // Has to be in place before the tool is opened below, so that a small file stands in for a
        // real screenshot.
        Tool.SaveScreen = static path => File.WriteAllText(path, "picture");
        App.RunFrame();
        Press("developer/report");
        App.RunFrame();
    }

    private static FeedbackTool Tool => Mirevo.Engine.World.Current.Scenes.Find<FeedbackTool>()!;

    private static TextField Field => Tool.Object.FindInChildren<TextField>()!;

    private TestApp App => _app.App;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AReportArrivesWithItsFilesAndTheUnitGoesOn()
    {
        Assert.True(AppSettings.SoftPaused);
        // With an empty field there is nothing to send, which is why Send sets the text and runs a
        // frame before it presses.
        Assert.False(App.FindButton("Send")!.IsInteractable);
        Send();
        App.WaitFor("Submission Sent");
        string report = Assert.Single(FindReports());
        Assert.EndsWith(" Anna_ looks_away_", report);
        Assert.Equal(["log", "report", "screenshot"], Directory.GetFiles(report).Select(KindOf).Order());
        string text = File.ReadAllText(Path.Combine(report, "report.txt"));
        Assert.Contains($"{Comment}\n\n{FeedbackTool.CreateDescription()}\n\nEpic 3382, project 2", text);
        // The picture is saved in the data folder first and has to be gone once it is sent.
        Assert.Empty(Directory.GetFiles(App.World.Services.Get<ApplicationFolders>().PersistentData, "*.png"));

        App.Run(2.5);
        Assert.Null(App.Find("Submission Sent"));
        Assert.Empty(Field.Value);
        App.Press("Close");
        Assert.False(AppSettings.SoftPaused);
    }

    [Fact]
    public void WithoutItsPictureTheReportSaysSo()
    {
        // The picture is refused, yet the log and the report itself still arrive; the user is told
        // what is lacking.
        _app.Backend.Faults.Add(new Fault { Path = "/api/v3/files" });
        _app.Backend.Faults.Add(new Fault { Path = "/api/v3/files", Status = 413 });
        Send();
        App.WaitFor("Submission Sent, but without the screenshot");
        Assert.Equal(["log", "report"], Directory.GetFiles(Assert.Single(FindReports())).Select(KindOf).Order());
    }

    [Fact]
    public void ARefusedReportKeepsItsWordsForTheNextAttempt()
    {
        // A failing screenshot does not stop the report. It is the refusal of the story below that
        // makes the first attempt fail.
        Tool.SaveScreen = static _ => throw new IOException("The disk is full.");
        _app.Backend.Faults.Add(new Fault { Path = "/api/v3/stories", Status = 500 });
        Send();
        App.WaitFor("Submission Failed - Please contact Mirevo Dev team");
        Assert.Equal(Comment, Field.Value);

        // Without a token the tool gives up before it sends anything, so one frame is enough for
        // the message.
        Keys.TrackerToken.Set("");
        App.RunFrame();
        App.Press("Send");
        App.RunFrame();
        Assert.NotNull(App.Find("Submission Failed - The settings tracker/endpoint and tracker/token are missing"));
        _app.Backend.Connect();
        // Presses the button directly instead of calling Send, because the comment has to be still
        // in the field.
        App.Press("Send");
        App.WaitFor("Submission Sent, but without the screenshot");
    }

    /// <summary>
    /// Cuts off trailing digits, so that numbered file names can be compared by kind.
    /// </summary>
    private static string KindOf(string path) => Path.GetFileNameWithoutExtension(path).TrimEnd([.. "0123456789"]);

    private void Send()
    {
        Field.Value = Comment;
        App.RunFrame();
        App.Press("Send");
    }

    /// <summary>
    /// Looks the button up by its term, not its caption; Single throws if there is none or more
    /// than one.
    /// </summary>
    private void Press(string term) => App.World.Scenes.FindAll<Button>().Single(button => button.Term == term).Clicked.Raise();

    private string[] FindReports() =>
        [.. Directory.GetDirectories(Path.Combine(App.Folder, "services", "reports")).Where(static folder => !folder.EndsWith("files"))];
}

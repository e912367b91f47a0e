/*
 * Checks how a learner's PDF files get from an upload page to the server, into the app's list and
 * onto the disk, and when they are removed again. Upload acts as the browser outside the app,
 * through its own HTTP client. The app's side is either DocumentManager called directly or a
 * DocumentBrowserNode worked through its buttons with Begin, Find and Press. Faults cut, delay,
 * refuse or replace replies of the backend, and have to be added before the request they are meant
 * for.
 */
using System.Net;
using Mirevo.App.Tests.Sessions;
using Mirevo.Backend.Endpoints;
using Mirevo.Documents;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.SceneStaging.Slides;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Documents;

public sealed class UserDocumentTests : IDisposable
{
    private readonly UnitApp _app = new("unit");
    private readonly HttpClient _web = new(WebAccess.MakeHandler());

    private static DocumentManager Manager => DocumentManager.Instance!;

    /// <summary>
    /// Empty where the folder does not exist yet, since GetFiles would throw then. Subfolders
    /// count, as files lie in folders named after their time of creation.
    /// </summary>
    private static string[] Files => Directory.Exists(DocumentManager.GetUserDocumentsPath())
        ? Directory.GetFiles(DocumentManager.GetUserDocumentsPath(), "*", SearchOption.AllDirectories)
        : [];

    private static string? Choice => ScenarioManager.Instance!.CurrentSession!.GetState(SlidesManager.USER_SLIDES_SELECTION);

    private static string Address => $"{Keys.MirevoRegionalEndpoint.Value}/slides/";

    public void Dispose()
    {
        _web.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void WhatWasUploadedIsChosenAndGoesWithTheLearner()
    {
        _app.Play("unit");
        Begin(new DocumentBrowserNode());
        _app.App.RunUntil(static () => Find("Without slides") is not null);
        Upload("my talk.pdf", SamplePdf.Make());
        // The tag in the name has to show as plain letters on the button.
        Upload("<b>second.pdf", SamplePdf.Make());
        Press("Refresh");
        _app.App.RunUntil(static () => Find("my talk") is not null && Find("<b>second") is not null);
        Assert.False(Find("Continue")!.IsInteractable);
        Press("my talk");

        // The first attempt is cut off, and leaves nothing behind.
        _app.Backend.Faults.Add(new Fault { Path = "/documents/files", Cut = true });
        Press("Continue");
        _app.App.RunUntil(() => _app.App.Errors.Count > 0);
        Assert.Empty(Files);
        // The fault does not strike again, so the second attempt runs to its end. The 3 awaited
        // below is the number of SamplePdf's pages.
        Press("my talk");
        Press("Continue");
        _app.App.RunUntil(static () => SlidesManager.Instance!.SlideCount == 3);
        Press("Show these slides");
        _app.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not DocumentBrowserNode);
        // The session keeps the path on this computer, and the file has its name unchanged.
        Assert.Equal(Assert.Single(Files), Choice);
        Assert.Equal("my talk.pdf", Path.GetFileName(Choice));

        UserProfileManager.Instance!.Reset();
        Assert.Empty(Files);
        Assert.Empty(Manager.UserDocumentsOnServer);
    }

    /// <param name="signsIn">Somebody else is there when others begin to use the computer, too.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverHasNoAccountLeavesTheirSlidesOnlyOnAComputerOfTheirOwn(bool signsIn)
    {
        // Two learners, one after the other, each leave a file. As long as the computer is not set
        // to shared, a reset leaves both on the server.
        Upload("first.pdf", SamplePdf.Make());
        UserProfileManager.Instance!.Reset();
        Upload("second.pdf", SamplePdf.Make());
        Assert.Equal(2, Count());

        if (signsIn)
            UserProfileManager.Instance!.CreateGuestUserProfile("sam", "Sam");
        Keys.UsageMode.Set("shared1", Layer.Persistent);
        UserProfileManager.Instance!.Reset();
        // Each Count asks the server anew, so this goes on asking until the removal has arrived
        // there.
        _app.App.RunUntil(() => Count() == 0);

        int Count()
        {
            var fetch = Manager.GetUserDocumentsFromServerAsync([], default);
            // Only success ends the wait, so a failed fetch cannot pass an old list off as the
            // answer.
            _app.App.RunUntil(() => fetch.IsCompletedSuccessfully);
            return Manager.UserDocumentsOnServer.Count;
        }
    }

    [Theory]
    [InlineData(UserProfile.UserType.Anon, false)]
    [InlineData(UserProfile.UserType.Enrolled, true)]
    public void TheLinkComesByEmailWhereTheAddressIsKnownAndIsShownWhereNoBrowserOpens(UserProfile.UserType type, bool hasAddress)
    {
        _app.Play("unit");
        Keys.AllowLaunchExternalTool.Set(true);
        UserProfileManager.Instance!.UserProfile.Type = type;
        Begin(new DocumentBrowserNode());
        _app.App.RunUntil(static () => Find("Add your own") is not null);
        Press("Add your own");
        _app.App.RunUntil(static () => Find("Open the page") is not null);
        Assert.Equal(hasAddress, Find("E-mail me the link") is { Object.ActiveInTree: true });
        Press("Open the page");
        // This test sets up no browser that reports success, so the address itself has to be
        // readable in some text.
        _app.App.RunUntil(static () => World.Current.Scenes.FindAll<Text>().Exists(static text => text.Value.Contains(Address)));
    }

    [Fact]
    public void WhoHasAConnectionAgainReadsNothingOfItsLossAnyLonger()
    {
        _app.Play("unit");
        Keys.AllowLaunchExternalTool.Set(true);
        // Reports each page as opened without opening any.
        _app.App.World.Services.Add(new WebBrowser(static _ => true));
        _app.Backend.Faults.Add(new Fault { Path = "/documents/upload", Status = 503 });
        Begin(new DocumentBrowserNode());
        Press("Add your own");
        Press("Open the page");
        string loss = Localisation.GetText("errors/connection/text");
        _app.App.RunUntil(() => _app.App.Find(loss) is not null);
        // The 503 met the first request only. The second gets through, and its message has to take
        // the place of the one about the connection.
        Press("Open the page");
        _app.App.RunUntil(() => _app.App.Find(Localisation.GetText("dialog/documentBrowser/upload/withoutEmail")) is not null);
        Assert.Null(_app.App.Find(loss));
    }

    [Fact]
    public void WhoeverLeavesWhileADocumentComesHearsNoMoreOfIt()
    {
        _app.Play("unit");
        var fetch = Manager.GetUserDocumentsFromServerAsync([], default);
        _app.App.RunUntil(() => fetch.IsCompletedSuccessfully);
        Upload("my talk.pdf", SamplePdf.Make());
        // The reply is held back for a minute, so the download is still under way when the step is
        // left. No button is pressed: the step fetches the new document by itself.
        _app.Backend.Faults.Add(new Fault { Path = "/documents/files", DelayMilliseconds = 60_000 });
        Begin(new DocumentBrowserNode());
        _app.App.RunUntil(static () => Directory.Exists(DocumentManager.GetUserDocumentsPath()));
        string folder = Assert.Single(Directory.GetDirectories(DocumentManager.GetUserDocumentsPath()));
        Begin(new StepGraph.WaitingStep());
        // Leaving has to call off the download and take its folder away, without an error being
        // reported afterwards.
        _app.App.RunUntil(() => !Directory.Exists(folder));
        _app.App.Run(0.5);
        Assert.Empty(_app.App.Errors);
    }

    /// <summary>
    /// Only an ending of pdf is cut, in capitals too, so the dot in 2.0 stays. An empty name falls
    /// back to the file's name in RetrieveID.
    /// </summary>
    [Theory]
    [InlineData("Why 2.0 failed", "Why 2.0 failed")]
    [InlineData("Plan 2.0.PDF", "Plan 2.0")]
    [InlineData("", "deck")]
    public void ADocumentIsCalledByItsNameWithoutTheEndingOfItsFile(string name, string expected) =>
        Assert.Equal(expected, new Document { Name = name, RetrieveID = "folder/deck.pdf" }.DisplayName);

    /// <summary>
    /// Only what follows the last slash or backslash counts as the name. Where nothing usable is
    /// left, the document is not listed at all.
    /// </summary>
    [Theory]
    [InlineData("../../x.pdf", "x.pdf")]
    [InlineData(@"..\..\x.pdf", "x.pdf")]
    [InlineData("..", null)]
    [InlineData("folder/", null)]
    public void NamesFromOutsideNameNoOtherPlace(string name, string? expected)
    {
        // ToString quotes and escapes the name, so that its backslashes make valid JSON.
        _app.Backend.Faults.Add(new Fault
        {
            Path = "/documents/v2",
            Reply = $$"""{ "data": [{ "name": {{Newtonsoft.Json.JsonConvert.ToString(name)}}, "created": "2026-05-01T10:20:30.000Z", "url": "file:///etc/passwd" }] }""",
        });
        var fetch = Manager.GetUserDocumentsFromServerAsync([], default);
        _app.App.RunUntil(() => fetch.IsCompleted);
        if (expected is null)
        {
            Assert.Empty(Manager.UserDocumentsOnServer);
            return;
        }
        var document = Assert.Single(Manager.UserDocumentsOnServer);
        // The folder is the time of creation without its dashes, colons and dot.
        Assert.Equal(Path.Combine(DocumentManager.GetUserDocumentsPath(), "20260501T102030000Z", expected), DocumentManager.PathOf(document));
        var download = Manager.DownloadFileAsync(document, default);
        _app.App.RunUntil(() => download.IsCompleted);
        // The reply's address names a local file, and the download has to fail on it. The task
        // wraps the cause, hence InnerException.
        Assert.IsType<IOException>(download.Exception!.InnerException);
    }

    [Fact]
    public void FilesThatAreNoLongerListedGoAndThoseOfTheSameMomentStayApart()
    {
        // Two files share the folder 2026 and differ by name; the third has the first one's name
        // in 2025. That makes three files in two folders.
        UserDocument first = new() { Name = "a.pdf", CreatedAt = "2026" };
        foreach (var document in new[] { first, first with { Name = "b.pdf" }, first with { CreatedAt = "2025" } })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(DocumentManager.PathOf(document))!);
            File.WriteAllText(DocumentManager.PathOf(document), "");
        }
        // Only a.pdf of 2026 is listed, so b.pdf goes from the shared folder, and 2025 goes as a
        // whole. The time is under createdAt here and under created in the test above; both have
        // to be understood.
        _app.Backend.Faults.Add(new Fault { Path = "/documents/v2", Reply = """{ "data": [{ "name": "a.pdf", "createdAt": "2026" }] }""" });
        var fetch = Manager.GetUserDocumentsFromServerAsync([], default);
        _app.App.RunUntil(() => fetch.IsCompletedSuccessfully);
        Assert.Equal([DocumentManager.PathOf(first)], Files);
        Assert.Single(Directory.GetDirectories(DocumentManager.GetUserDocumentsPath()));
    }

    [Fact]
    public void OnlyTheirOwnPageBringsDocumentsAndOnlyPdfFiles()
    {
        Assert.Equal(HttpStatusCode.Forbidden, Send("x.pdf", SamplePdf.Make(), new Uri($"{Address}guess")).StatusCode);
        // The upload itself is answered with OK, as Upload asserts. Content that is no PDF shows
        // only by its absence from the list, whatever its ending.
        Upload("x.pdf", "MZ"u8.ToArray());
        var fetch = Manager.GetUserDocumentsFromServerAsync([], default);
        _app.App.RunUntil(() => fetch.IsCompletedSuccessfully);
        Assert.Empty(Manager.UserDocumentsOnServer);
    }

    /// <summary>
    /// The waiting step gives the graph somewhere to go, and tests take its arrival as the sign
    /// that the first step is over.
    /// </summary>
    private static void Begin(StepNode step) =>
        StepSequencer.Instance!.PopToTopOfStackAndPlay(StepGraph.Sample.Graph("scene", step, new StepGraph.WaitingStep()));

    private static Button? Find(string word) =>
        World.Current.Scenes.FindAll<Button>().Find(button => button.Object.ActiveInTree && button.Word == word);

    /// <summary>
    /// Looks the button up again after the half second, in case the list was rebuilt meanwhile. The
    /// pause after the click lets the app act on it.
    /// </summary>
    private void Press(string word)
    {
        _app.App.RunUntil(() => Find(word) is not null);
        _app.App.Run(0.5);
        Find(word)!.Clicked.Raise();
        _app.App.Run(0.5);
    }

    /// <summary>
    /// The client follows redirects from the address it is given, and RequestUri of the finished
    /// request is the page where it ended up. The file has to be posted there; a guessed page is
    /// forbidden.
    /// </summary>
    private void Upload(string name, byte[] content)
    {
        string? address = _app.Backend.Finish(DocumentManager.FindUploadPageAsync("documents/upload"));
        var page = _app.Backend.Finish(_web.GetAsync(address)).RequestMessage!.RequestUri!;
        Assert.Equal(HttpStatusCode.OK, Send(name, content, page).StatusCode);
    }

    private HttpResponseMessage Send(string name, byte[] content, Uri page)
    {
        using var form = new MultipartFormDataContent { { new ByteArrayContent(content), "file", name } };
        return _app.Backend.Finish(_web.PostAsync(page, form));
    }
}

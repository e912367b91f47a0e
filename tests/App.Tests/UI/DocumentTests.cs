/*
 * Checks how PDF documents are loaded, paged, read aloud and closed, using small files made with
 * SkiaSharp. The constructor writes a file of two pages into the test's folder, and popups get it
 * as the local copy or from a small web server. Loading goes on in the background, so tests run
 * frames until the picture has the expected shape. Proportion tells the pages apart: 1 for the
 * first, 2 for the second, 0 while there is no picture.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Mirevo.UI;
using Mirevo.UI.Documents;
using SkiaSharp;

namespace Mirevo.App.Tests.UI;

public sealed class DocumentTests : IDisposable
{
    /// <summary>
    /// An address on this machine where a connection is expected to fail.
    /// </summary>
    private const string Nowhere = "http://127.0.0.1:1/document.pdf";

    private readonly PopupApp _popups = new();
    private readonly CommonUIManager _manager = new SceneObject("Popups").Add<CommonUIManager>();
    private readonly string _file;

    public DocumentTests()
    {
        _file = Path.Combine(App.Folder, "document.pdf");
        using var document = SKDocument.CreatePdf(_file);
        for (int page = 0; page < 2; page++)
        {
            // The pages differ in height.
            document.BeginPage(100, 100 * (page + 1)).Clear(SKColors.Red);
            document.EndPage();
        }
        // Finishes the file, which is complete only after this, before a test opens it.
        document.Close();
    }

    private TestApp App => _popups.App;

    private PdfView View => App.World.Scenes.Find<PdfView>()!;

    /// <summary>
    /// A ratio does not depend on the size at which a page is drawn: 100 by 100 gives 1, and 100 by
    /// 200 gives 2.
    /// </summary>
    private float Proportion => View.Object.FindInChildren<Picture>()?.Image is { } page ? page.Height / (float)page.Width : 0;

    public void Dispose() => _popups.Dispose();

    [Fact]
    public void ADocumentIsReadPageByPage()
    {
        // Differs from the 0 that closing gives, so a callback that never came would be noticed.
        int pressed = -1;
        _manager.Show(new PopupOptions("", ""), pdfUrl: "", _file, answer => pressed = answer);
        App.RunUntil(() => Proportion == 1);
        var arrows = View.Object.FindAllInChildren<Button>();
        Assert.Equal([false, true], arrows.Select(static arrow => arrow.IsInteractable));
        arrows[1].Clicked.Raise();
        App.RunUntil(() => Proportion == 2);
        Assert.Equal([true, false], arrows.Select(static arrow => arrow.IsInteractable));

        App.World.Scenes.FindAll<Button>().Last().Clicked.Raise(); // The cross.
        App.Run(0.5);
        Assert.Equal(0, pressed);
        Assert.Null(App.World.Scenes.Find<PdfView>());
    }

    [Fact]
    public void APageHasItsTextForThoseWhoHaveItRead()
    {
        // Set before the popup opens, so that the page is loaded with the reader already on.
        Keys.ScreenReader.Set(true);
        // The block ends the document before the popup reads it. It overwrites the file from the
        // constructor.
        using (var document = SKDocument.CreatePdf(_file))
        {
            using var font = new SKFont(SKTypeface.Default, 12);
            using var paint = new SKPaint();
            document.BeginPage(300, 100).DrawText("What is recorded", 10, 50, SKTextAlign.Left, font, paint);
            document.EndPage();
            document.Close();
        }
        _manager.Show(new PopupOptions("", ""), pdfUrl: "", _file);
        App.RunUntil(() => View.Object.FindInChildren<Picture>()!.Description.Trim() == "What is recorded");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WithoutConnectionTheApplicationsOwnCopyShows(bool believesInInternet)
    {
        AppSettings.Features.Internet = believesInInternet;
        _manager.Show(new PopupOptions("", ""), Nowhere, _file);
        App.RunUntil(() => Proportion == 1);
        // The copy shows either way. A line is logged only if a download was tried and failed, not
        // if the application knew that it is offline.
        Assert.Equal(believesInInternet, App.Lines.Exists(static line => line.Area == "Documents"));
    }

    [Fact]
    public void DocumentsComeFromTheWeb()
    {
        // Port 0 lets the system pick a free one, which LocalEndpoint then reports.
        using var server = new TcpListener(IPAddress.Loopback, port: 0);
        server.Start();
        // Not awaited, as the request comes only while the frames below run. No local copy is
        // given to the popup, so a picture proves that the download worked.
        _ = AnswerOnceAsync(server, File.ReadAllBytes(_file));
        _manager.Show(new PopupOptions("", ""), $"http://{server.LocalEndpoint}/document.pdf");
        App.RunUntil(() => Proportion == 1);
    }

    [Fact]
    public void ADialogMakesRoomForItsDocument()
    {
        var dialog = _popups.Screen.AddDialog<DialogUI>("Agreement");
        var loader = dialog.Object.Add(new PdfPopupLoader { LocalFallbackAsset = _file });
        dialog.Show();
        App.Run(0.5);
        loader.LoadPdfPopup();
        App.Run(0.5);
        Assert.False(dialog.Visible);
        // Closes the document's dialog, not the agreement, which has to come back by itself.
        View.Object.FindInParents<DialogUI>()!.ButtonClicked(0);
        App.Run(0.5);
        Assert.True(dialog.Visible);
    }

    private static async Task AnswerOnceAsync(TcpListener server, byte[] content)
    {
        using var client = await server.AcceptTcpClientAsync();
        var stream = client.GetStream();
        // Waits for the start of the request before answering; what it says does not matter. The
        // length in the header tells the client where the document ends.
        await stream.ReadAtLeastAsync(new byte[4096], 1);
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {content.Length}\r\n\r\n"));
        await stream.WriteAsync(content);
    }
}

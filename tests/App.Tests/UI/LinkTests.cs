/*
 * Checks that a link in a dialog's text opens web addresses and refuses file addresses and bare
 * paths. A WebBrowser service that only records its calls takes the place of a real one, and
 * clicks at both ends of the text show that just the linked words react.
 */
using Mirevo.Engine.Hosting;
using Mirevo.UI;

namespace Mirevo.App.Tests.UI;

public sealed class LinkTests : IDisposable
{
    private readonly PopupApp _app = new();

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData("https://example.org/help", true)]
    [InlineData("http://example.org/help", true)]
    [InlineData("file:///bin/program", false)]
    [InlineData("/bin/program", false)]
    public void DialogsLinkToWebPagesAndToNothingElse(string address, bool opens)
    {
        var opened = new List<string>();
        _app.App.World.Services.Add(new WebBrowser(page =>
        {
            opened.Add(page);
            return true;
        }));
        SystemUIManager.Show(
            SystemUIManager.UIType.Standard, new PopupOptions("", $"<link=\"{address}\">Read more</link> about it.", "Close"));
        _app.App.Run(1);
        var text = _app.App.World.Scenes.FindAll<Text>().Single(static text => text.Value.Contains("Read more"));
        var corner = -text.Box.FromCanvas(Vector2.Zero);

        // Near the right end lies "about it.", outside the link; near the left end lies "Read
        // more".
        _app.Click(corner + new Vector2(text.ContentWidth - 5, 8));
        Assert.Empty(opened);
        _app.Click(corner + new Vector2(5, 8));
        Assert.Equal(opens ? [address] : [], opened);
    }
}

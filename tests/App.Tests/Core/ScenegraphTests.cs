/*
 * Checks finding objects by name below a parent, writing texts into them and emptying a container.
 * All tests start from one panel with two objects called "Title", one directly below it and one
 * deeper.
 */
namespace Mirevo.App.Tests.Core;

public sealed class ScenegraphTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly SceneObject _panel;
    private readonly SceneObject _title;

    public ScenegraphTests()
    {
        _panel = new SceneObject("Panel");
        // The deeper title is made first, so a search that goes down each branch in turn would
        // find the wrong one.
        new SceneObject("Title", new SceneObject("Header", _panel));
        _title = new SceneObject("Title", _panel);
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TheNearestPartOfALayoutIsFoundAndTheLayoutItselfCounts()
    {
        Assert.Same(_title, Scenegraph.Find(_panel, "Title"));
        Assert.Same(_panel, Scenegraph.Find(_panel, "Panel"));
        Assert.Null(Scenegraph.Find(_panel, "title"));
    }

    [Fact]
    public void NamedFieldsShowTexts()
    {
        var text = new SceneObject("Text", _title).Add<Text>();
        TextUtils.SetText(_panel, "Title", "Hello");
        Assert.Equal("Hello", text.Value);
        TextUtils.SetLocalisedText(_panel, "Title", "engine_errors/QuitButtonLabel");
        Assert.Equal("Quit Mirevo", text.Value);
        // A name that is not there is logged and does not throw.
        TextUtils.SetLocalisedText(_panel, "Subtitle", "engine_errors/QuitButtonLabel");
        Assert.Single(_app.Lines, line => line.Text == "Cannot find child object Subtitle");
    }

    [Fact]
    public void ContainersAreEmptiedNowOrAtTheEndOfTheFrame()
    {
        Scenegraph.DestroyChildren(_panel);
        // DestroyChildren works at the end of the frame, so both children still count here;
        // DestroyImmediateChildren empties the panel at once.
        Assert.Equal(2, _panel.Children.Count);
        _app.RunFrame();
        Assert.Empty(_panel.Children);

        new SceneObject("Row", _panel);
        Scenegraph.DestroyImmediateChildren(_panel);
        Assert.Empty(_panel.Children);
    }
}

/*
 * Checks which mouse cursor the interface asks for over buttons, text fields, links and empty
 * canvas. CursorOn moves the mouse to a point given relative to a box, runs a frame and returns
 * the cursor found in the input state. Positions in the tests are in canvas units, while the input
 * fixture takes pixels, so _scale converts them.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Tests.Input;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Engine.Tests.UI;

public sealed class CursorTests : IDisposable
{
    private readonly InputFixture _input = new();
    private readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();
    private readonly float _scale = UserInterface.Of(World.Current).Scale;

    public void Dispose() => _input.Dispose();

    [Fact]
    public void TheMouseShowsWhatCanBeDoneWhereItIs()
    {
        var list = _canvas.AddColumn().Pin(Anchor.TopLeft);
        var button = list.AddButton("Stay", static () => { });
        var field = list.AddChild<TextField>().Sized(200);
        var text = list.AddText("Read <link=\"terms\">our terms</link>.");
        text.Object.Add<TextLinks>();

        Assert.Equal(MouseCursor.Hand, CursorOn(button));
        Assert.Equal(MouseCursor.Text, CursorOn(field));
        // Near its left edge the text is plain; 60 units in, the mouse is on the link, so the
        // cursor depends on the place within one and the same text.
        Assert.Equal(MouseCursor.Arrow, CursorOn(text, x: 4));
        Assert.Equal(MouseCursor.Hand, CursorOn(text, x: 60));
        Assert.Equal(MouseCursor.Arrow, CursorOn(_canvas, x: 900));

        button.IsInteractable = false;
        Assert.Equal(MouseCursor.Arrow, CursorOn(button));
    }

    [Fact]
    public void SelectingTextBeyondItsFieldKeepsTheCursor()
    {
        var field = _canvas.AddChild<TextField>().Pin(Anchor.TopLeft).Sized(200);
        CursorOn(field);
        _input.Click(down: true, 5 * _scale, 5 * _scale);
        // The button is still held down, so the field keeps its cursor although the mouse is far
        // outside it.
        Assert.Equal(MouseCursor.Text, CursorOn(_canvas, x: 900));

        _input.Click(down: false, 900 * _scale, 5 * _scale);
        // The cursor is settled during a frame, so the release shows after this one.
        _input.Frame();
        Assert.Equal(MouseCursor.Arrow, _input.State.MouseCursor);
    }

    private MouseCursor CursorOn(BoxComponent target, float x = 5)
    {
        // FromCanvas of zero is the canvas origin seen from the box, that is, the negated corner,
        // so subtracting it adds the corner. For a box at (10, 40) and x = 5 the point is (15,
        // 45), at scale 2 the pixel (30, 90).
        var pixel = (new Vector2(x, 5) - target.Box.FromCanvas(Vector2.Zero)) * _scale;
        _input.Move(pixel.X, pixel.Y);
        _input.Frame();
        return _input.State.MouseCursor;
    }
}

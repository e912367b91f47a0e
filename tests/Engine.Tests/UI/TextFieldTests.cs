/*
 * Types, clicks and drags in a TextField as a user would, then compares its value or the events it
 * raised. Typed text goes through the InputFixture and needs a frame to arrive, while the pointer
 * is driven directly through the interface. The field sits in the canvas's top left corner, so the
 * places given to Click are places in the field as well.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Tests.Input;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Engine.Tests.UI;

public sealed class TextFieldTests : IDisposable
{
    private readonly InputFixture _input = new();
    /// <summary>
    /// Reads World.Current while the instance is being built, so the input fixture has to be
    /// initialised before it.
    /// </summary>
    private readonly UserInterface _interface = UserInterface.Of(World.Current);
    private readonly TextField _field;

    public TextFieldTests()
    {
        // The field covers x from 0 to 200. Tests rely on that when they click at 350 or 600 to be
        // beside it.
        _field = new SceneObject("Canvas").Add<Canvas>().AddChild<TextField>().Pin(Anchor.TopLeft).Sized(200);
        _input.Frame();
    }

    public void Dispose() => _input.Dispose();

    [Fact]
    public void WhatIsTypedGoesToTheFieldThatWasClicked()
    {
        var told = new List<string>();
        _field.Changed.Add(told.Add);
        _field.Submitted.Add(text => told.Add($"{text}!"));
        // No field is selected yet, so these letters must reach none.
        Type("lost");
        Click(100);
        Assert.True(_interface.Selection.IsTyping);
        Type("Ro");
        Type("bin");
        _input.Tap(Key.Enter);
        // Changed tells the whole text once for each frame with typing, not letter by letter;
        // Enter then adds the submitted text.
        Assert.Equal(["Ro", "Robin", "Robin!"], told);
    }

    [Fact]
    public void TheMouseSelectsLettersAndWords()
    {
        _field.Value = "iiii two";
        // 13 is just inside the left edge, so the caret lands before the first letter.
        Click(13);
        Type(">");
        Assert.Equal(">iiii two", _field.Value);

        // Each "i" is under 4 wide, and the word begins after five letters.
        Click(100, times: 2);
        Type("2");
        Assert.Equal(">iiii 2", _field.Value);

        _interface.Pointer.MoveTo(PixelAt(13));
        _interface.Pointer.Press();
        // The drag ends far outside the field, which has to select up to the end, so that "all"
        // replaces everything.
        _interface.Pointer.MoveTo(PixelAt(500));
        _interface.Pointer.Release();
        Type("all");
        Assert.Equal("all", _field.Value);
    }

    [Fact]
    public void UpAndDownKeepToTheirColumn()
    {
        _field.Lines = 3;
        _field.Value = "long line\n\nlong line";
        // The click lands at the end of the third line. Going up passes the empty line, where no
        // such column exists, and must still arrive at the end of the first.
        Click(199, y: 75);
        _input.Tap(Key.UpArrow);
        _input.Tap(Key.UpArrow);
        Type("!");
        Assert.Equal("long line!\n\nlong line", _field.Value);

        _input.Tap(Key.Home);
        _input.Tap(Key.DownArrow);
        Type("short");
        Assert.Equal("long line!\nshort\nlong line", _field.Value);
    }

    [Fact]
    public void AClickBelowTheTextLeadsToItsEnd()
    {
        _field.Lines = 4;
        _field.Value = "long line\nlong line";
        // Below the last line the height decides alone: although x is at the left, the caret goes
        // to the end of the text and not to the start of its last line.
        Click(13, y: 90);
        Type("!");
        Assert.Equal("long line\nlong line!", _field.Value);
    }

    [Fact]
    public void WhoClicksAButtonBesideTheFieldTypesOnInIt()
    {
        bool isPressed = false;
        var button = _field.Box.Canvas!.AddButton("Next page", () => isPressed = true).Pin(Anchor.TopLeft, 300).Sized(100, 40);
        _input.Frame();
        Click(100);
        Type("One");
        // The button takes the press but not the typing, so " two" still reaches the field.
        Click(350);
        Type(" two");
        Assert.Equal((true, "One two"), (isPressed, _field.Value));

        _field.KeepsSelection = true;
        Click(600); // Beside both.
        Type("!");
        Assert.Equal("One two!", _field.Value);
        // Without KeepsSelection the same click beside both ends the typing. " three" is lost, and
        // the button, pressed while no field is being typed in, becomes the selection itself.
        _field.KeepsSelection = false;
        Click(600);
        Type(" three");
        Click(350);
        Assert.Equal((button.Object, "One two!"), (_interface.Selection.Selected, _field.Value));
    }

    [Fact]
    public void ALongTextScrollsToTheCaretAndWithTheWheel()
    {
        _field.Lines = 2;
        _field.Value = "1\n2\n3\n4";
        Click(13);
        Type("c");
        // Two of four lines fit. The field has scrolled to its end, so a click on the upper
        // visible line meets "3".
        Assert.Equal("1\n2\nc3\n4", _field.Value);

        _interface.Pointer.MoveTo(PixelAt(13));
        // The wheel brings back the top, and the same place now means "1".
        _interface.Pointer.Scroll(Vector2.UnitY * 10);
        Click(13);
        Type("a");
        Assert.Equal("a1\n2\nc3\n4", _field.Value);
    }

    [Fact]
    public void WhatIsBeingComposedIsNotYetInTheText()
    {
        _field.Value = "你";
        Click(199);
        _input.Compose("hao", 3);
        _input.Frame();
        Assert.Equal("你", _field.Value);

        // Composing has to end before the finished character is typed, or both would be under way
        // in one frame.
        _input.Compose("", 0);
        Type("好");
        Assert.Equal("你好", _field.Value);
    }

    [Fact]
    public void AMistakeIsExplainedBelowTheField()
    {
        Assert.Equal(40, _field.Box.Size.Y);
        _field.Error = "We do not know this code.";
        // One line of explanation adds 22 to the 40 of the field; the longer one wraps and adds 16
        // more.
        Assert.Equal(62, _field.Box.Size.Y);
        _field.Error = "We do not know this code. Ask your teacher.";
        Assert.Equal(78, _field.Box.Size.Y);
        _field.Error = "";
        Assert.Equal(40, _field.Box.Size.Y);
    }

    private void Type(string text)
    {
        _input.Type(text);
        _input.Frame();
    }

    private void Click(float x, float y = 20, int times = 1)
    {
        _interface.Pointer.MoveTo(PixelAt(x, y));
        _interface.Pointer.Press(times);
        _interface.Pointer.Release();
    }

    private Vector2 PixelAt(float x, float y = 20) => new Vector2(x, y) * _interface.Scale;
}

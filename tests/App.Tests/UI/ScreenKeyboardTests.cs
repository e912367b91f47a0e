/*
 * Fills in text fields through the keyboard on the screen. Each step is a click, on a field or on
 * a key found by its word or term, followed by a frame in which the keyboard can react. The
 * constructor sets up the input state, the keyboard and two fields in a column. The tests then
 * check which field the keys reach, when the keyboard opens and closes, and how a tall form makes
 * room for it.
 */
using Mirevo.Engine.Input;
using Mirevo.UI.Keyboards;

namespace Mirevo.App.Tests.UI;

/// <summary>A form filled in with the mouse alone.</summary>
public sealed class ScreenKeyboardTests : IDisposable
{
    private readonly PopupApp _app = new();
    private readonly TextField _name;
    private readonly TextField _city;

    public ScreenKeyboardTests()
    {
        _app.App.World.Services.Add(new InputState(_app.App.World));
        new SceneObject("Keyboard").Add<KeyboardManager>();
        var form = _app.Screen.AddColumn(20).Sized(300).Pin(Anchor.Top);
        (_name, _city) = (form.AddChild<TextField>(), form.AddChild<TextField>());
        _name.Object.Add<InputFieldManager>();
        _city.Object.Add<InputFieldManager>();
        _app.App.RunFrame();
    }

    public void Dispose() => _app.Dispose();

    /// <param name="keys">By the word on each, or its term.</param>
    [Theory]
    [InlineData("keyboard/shift R keyboard/shift o b", "Rob")]
    [InlineData("a b keyboard/backspace Space c", "a c")]
    [InlineData("123 7 keyboard/shift é abc a 123 à", "7éaà")]
    [InlineData("a Clear b", "b")]
    public void KeysTypeIntoTheFieldThatWasPressedLast(string keys, string expected)
    {
        Press(_name);
        Type("x");
        // From here the keys belong to the second field, while the first must keep its "x".
        Press(_city);
        // Shift and "123" change what the keys bear: after a shift the key is found as "R", and
        // the second shift brings back the small "o".
        Type(keys);
        Assert.Equal(("x", expected), (_name.Value, _city.Value));
    }

    /// <summary>They are made before anybody knows it.</summary>
    [Fact]
    public void TheWordsOnTheKeysAreInTheLanguageOfWhoeverTypes()
    {
        // The keyboard was made in the constructor, in another language, so keys that already
        // exist must change their words.
        Localisation.SetLanguage("fr");
        Press(_name);
        Type("a Effacer b");
        Assert.Equal("b", _name.Value);
    }

    [Fact]
    public void TheKeysAreThereUntilTheyAreClosedAndComeBackWithAPress()
    {
        string sent = "";
        _name.Submitted.Add(text => sent = text);
        Press(_name);
        // Enter sends the text but leaves the keyboard open, or "Close" could not be found after
        // it.
        Type("a Enter Close");
        Assert.Equal("a", sent);
        Assert.False(KeyboardManager.Instance!.IsOpen);
        Press(_name);
        Assert.True(KeyboardManager.Instance.IsOpen);
        // Nothing is selected any more, which closes the keyboard in the next frame without a
        // press on "Close".
        UserInterface.Of(_app.App.World).Selection.Select(null);
        _app.App.RunFrame();
        Assert.False(KeyboardManager.Instance.IsOpen);
    }

    [Fact]
    public void ALongFormMakesRoomSoThatItsButtonStaysInSight()
    {
        var form = _app.Screen.AddColumn(20).Sized(300).Pin(Anchor.Centre);
        form.AddText("What would you say?", TypeStyle.Title);
        var field = form.AddChild<TextField>();
        // Nine lines with a title and a button leave no room for the keyboard, so the form has to
        // give way.
        field.Lines = 9;
        bool isSent = false;
        var send = form.AddButton("Send answer", () => isSent = true);
        field.Object.Add<InputFieldManager>();
        _app.App.RunFrame();
        Press(field);
        _app.App.RunFrame();
        var keys = _app.App.World.Scenes.FindAll<KeyboardPanel>().Single();
        // The lower edge of the button, its top plus its height, must lie on the screen and not
        // below the upper edge of the keys.
        Assert.InRange(-send.Box.FromCanvas(Vector2.Zero).Y + send.Box.Size.Y, 0, -keys.Box.FromCanvas(Vector2.Zero).Y);

        var pointer = UserInterface.Of(_app.App.World).Pointer;
        // The place is worked out once, as PopupApp.Click does it, because press and release are
        // 0.2 seconds apart here. If the press closed the keyboard and the form moved back, the
        // release would miss the button.
        var place = (send.Box.Size / 2 - send.Box.FromCanvas(Vector2.Zero)) * UserInterface.Of(_app.App.World).Scale;
        pointer.MoveTo(place);
        pointer.Press();
        _app.App.Run(0.2);
        pointer.MoveTo(place); // The mouse of this test is elsewhere.
        pointer.Release();
        Assert.True(isSent && KeyboardManager.Instance!.IsOpen);
        // Hiding the form closes the keyboard, and the field must then have all of its nine lines
        // again.
        form.Object.ActiveSelf = false;
        _app.App.RunFrame();
        Assert.Equal((false, 9), (KeyboardManager.Instance!.IsOpen, field.Lines));
    }

    private void Type(string keys)
    {
        foreach (string key in keys.Split(' '))
        {
            // Searched anew for each key, since the one before may have changed the words. A space
            // parts the keys, so the space bar goes by its word.
            _app.Click(_app.App.World.Scenes.FindAll<Button>().Find(button => button.Term == key || button.Word == key)!);
            _app.App.RunFrame();
        }
    }

    private void Press(TextField field)
    {
        _app.Click(field.Box.Size / 2 - field.Box.FromCanvas(Vector2.Zero));
        _app.App.RunFrame();
    }
}

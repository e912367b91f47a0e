/*
 * Drives a KeyboardUI by keystrokes, clicks and pasted text, and checks what it shows and when it
 * hands a code over. The constructor opens a pad with two output fields, and its two callbacks
 * write codes and cancellations into one list, so their order can be compared too. Type and Press
 * send strokes through the selection of the user interface, with a frame after each. Shown reads
 * the fields, while Result is the whole code.
 */
using Mirevo.Engine.Input;
using Mirevo.UI;

namespace Mirevo.App.Tests.UI;

public sealed class CodePadTests : IDisposable
{
    private readonly PopupApp _popups = new();
    private readonly List<string> _heard = [];
    private readonly KeyboardUI _pad;

    public CodePadTests()
    {
        _pad = _popups.Screen.AddChild<KeyboardUI>();
        _pad.AddOutput();
        _pad.AddOutput();
        _pad.OnSelection(_heard.Add);
        _pad.OnCancel(() => _heard.Add("cancelled"));
        _pad.Show();
        _popups.App.Run(0.5);
    }

    private IEnumerable<string> Shown => _popups.App.World.Scenes.FindAll<CodeField>().Select(static part => part.Value);

    public void Dispose() => _popups.Dispose();

    [Fact]
    public void TheCodeIsHandedOverOnceItIsComplete()
    {
        // Six characters of eight: Enter hands nothing over, as the single entry in the last
        // assertion proves.
        Type("abcdef");
        Assert.Equal(["ABCD", "EF"], Shown);
        Press(Key.Enter);
        Assert.False(_pad.ValidateButton.IsInteractable);

        Type("-7 89"); // Only letters and digits count, and only eight of them.
        Assert.Equal(["ABCD", "EF78"], Shown);
        Press(Key.Enter);
        Assert.Equal(["ABCDEF78"], _heard);
    }

    /// <summary>
    /// A complete code replaces what was typed, as with 12 in the second case, while 2001 is
    /// appended to 4719. The last case shows that no code is searched for in a sentence: its first
    /// eight letters and digits are taken.
    /// </summary>
    [Theory]
    [InlineData("", "4719-2001", "47192001")]
    [InlineData("12", "4719 2001\n", "47192001")]
    [InlineData("4719", "2001", "47192001")]
    [InlineData("", "Your code is 4719-2001", "YOURCODE")]
    public void ACodeCanBePasted(string typed, string copied, string shown)
    {
        Type(typed);
        _popups.App.World.Services.Add(new InputState(_popups.App.World)).Clipboard.Text = copied;
        Press(Key.V, OperatingSystem.IsMacOS() ? KeyModifiers.Meta : KeyModifiers.Ctrl);
        Assert.Equal(shown, _pad.Result);
    }

    [Fact]
    public void ThePadAndTheKeyboardWorkTogether()
    {
        _popups.Click("5");
        _popups.Click("0");
        Press(Key.Backspace);
        Type("1");
        Assert.Equal("51", _pad.Result);
        Press(Key.Backspace);
        Press(Key.Backspace);
        // One more than there are characters, to show that an empty pad bears it.
        Press(Key.Backspace);
        Assert.False(_pad.BackspaceButton.IsInteractable);

        // The click leaves the selection on 5, so Tab leads to 6 and Enter types that instead of
        // confirming.
        _popups.Click("5");
        Press(Key.Tab);
        Press(Key.Enter); // Presses the key that Tab went to.
        Assert.Equal("56", _pad.Result);
    }

    [Fact]
    public void AWrongCodeStaysUntilTheFirstNewCharacterAndIsNotHandedOverAgain()
    {
        Type("12345678");
        Press(Key.Enter);
        // Reopens the pad as after a refusal: the draft and its mark are set while it is hidden,
        // and Show then displays them.
        _pad.HideImmediate();
        (_pad.Draft, _pad.IsDraftRefused) = ("12345678", true);
        _pad.Show();
        _popups.App.Run(0.5);
        Assert.Equal(["1234", "5678"], Shown);
        Press(Key.Enter);
        Assert.Single(_heard);
        // The first new character clears the whole refused draft, so the code becomes 9 and not a
        // ninth character that is ignored.
        Type("9");
        Assert.Equal(["9", ""], Shown);
        Type("2345678");
        Press(Key.Enter);
        Assert.Equal(["12345678", "92345678"], _heard);
    }

    [Fact]
    public void EachOpeningStartsEmpty()
    {
        Type("1234");
        _pad.Cancel();
        _pad.HideImmediate();
        Assert.Equal("", _pad.Result);
        // Text and confirmation reach even the hidden pad, and the code is heard; Show then
        // empties the fields again.
        _pad.OverrideText("12345678");
        _pad.Validate();
        _pad.Show();
        Assert.Equal(["", ""], Shown);
        Assert.Equal(["cancelled", "12345678"], _heard);
    }

    private void Type(string text)
    {
        foreach (char letter in text)
            Send(new Keystroke(Key.None, KeyModifiers.None, $"{letter}"));
    }

    private void Press(Key key, KeyModifiers modifiers = KeyModifiers.None) => Send(new Keystroke(key, modifiers, ""));

    private void Send(Keystroke stroke)
    {
        UserInterface.Of(_popups.App.World).Selection.Type(stroke);
        _popups.App.RunFrame();
    }
}

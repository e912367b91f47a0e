/*
 * Checks the text editor behind the input fields: key strokes, undo, selection, filters, length
 * limit and clipboard. Make turns a marked string into an editor with that text, caret and
 * selection; Press sends it one described key through TextKeys.Type; Show writes the state back in
 * the same marks, so that a whole edit reads as before, keys, after. The other tests call the
 * editor directly. The clipboard is the one of the input state registered with the test's world.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Editing;

namespace Mirevo.Engine.Tests.UI.Editing;

public sealed class TextEditorTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly Clipboard _clipboard;

    /// <summary>
    /// The field initialisers have run by now, so the world exists and can take the input state as
    /// a service.
    /// </summary>
    public TextEditorTests() => _clipboard = _world.World.Services.Add(new InputState(_world.World)).Clipboard;

    public void Dispose() => _world.Dispose();

    /// <summary>"|" is the caret, and "^" where the selection began.</summary>
    [Theory]
    [InlineData("Robin|", "Backspace Backspace 'e'", "Robe|")]
    [InlineData("|Robin", "Delete RightArrow Delete", "o|in")]
    [InlineData("One two|", "Ctrl+Backspace", "One |")]
    [InlineData("One |two three", "Ctrl+Delete", "One |three")]
    [InlineData("One, two|", "Ctrl+LeftArrow Ctrl+LeftArrow Ctrl+LeftArrow", "|One, two")]
    [InlineData("|One two", "Ctrl+RightArrow", "One |two")]
    [InlineData("One |two", "Ctrl+Shift+RightArrow", "One ^two|")]
    [InlineData("One |two", "Shift+Home 'x'", "x|two")]
    [InlineData("One |two", "Shift+RightArrow Shift+RightArrow LeftArrow", "One |two")]
    [InlineData("One |two", "Shift+RightArrow Shift+RightArrow RightArrow", "One tw|o")]
    [InlineData("a👩‍👩‍👧|", "Backspace", "a|")]
    [InlineData("a👍🏽e\u0301|", "LeftArrow LeftArrow Delete", "a|e\u0301")]
    [InlineData("|", "Backspace Delete LeftArrow RightArrow Ctrl+LeftArrow Ctrl+RightArrow", "|")]
    [InlineData("One|", "Ctrl+A Ctrl+C End Space Ctrl+V", "One One|")]
    [InlineData("One^ two|", "Ctrl+X Home Ctrl+V", " two|One")]
    [InlineData("|", "'a' 'b' Space 'c' 'd' Ctrl+Z", "ab |")]
    [InlineData("|", "'a' 'b' Space 'c' 'd' Ctrl+Z Ctrl+Z Ctrl+Z Ctrl+Z Ctrl+Shift+Z", "ab|")]
    [InlineData("^One|", "'x' Ctrl+Z", "^One|")]
    [InlineData("One|", "Ctrl+Z 'x' Ctrl+Z Ctrl+Y Ctrl+Y", "Onex|")]
    public void KeysEdit(string before, string keys, string after)
    {
        // Undo goes back by runs of typing, not by letters: after 'a' 'b' Space 'c' 'd' the states
        // are "ab ", "ab" and empty. The row with four undos has one too many, which does nothing,
        // and its redo then brings back "ab". The emoji rows show that a character built from
        // several code points is deleted or passed in one go.
        var editor = Make(before);
        // Blanks separate the keys, which is why a typed blank is written as Space.
        foreach (string key in keys.Split(' '))
            Press(editor, key);
        Assert.Equal(after, Show(editor));
    }

    [Fact]
    public void InArabicTheLeftArrowLeadsOn()
    {
        // Indexes follow the order of reading, so the caret starts before the first letter, at the
        // right end on screen. The left arrow then moves it from 0 to 1.
        var editor = Make("|مرحبا");
        Press(editor, "LeftArrow", rightToLeft: true);
        Assert.Equal("م|رحبا", Show(editor));
    }

    [Theory]
    [InlineData(TextKind.Any, "two\r\nlines\u0007", "two lines")]
    [InlineData(TextKind.Name, "Zoë O’Neil-Smith 3 <b>", "Zoë O’Neil-Smith  b")]
    [InlineData(TextKind.Email, " robin@mirevo.example\n", "robin@mirevo.example")]
    [InlineData(TextKind.WholeNumber, "-12-3.5 a", "-1235")]
    [InlineData(TextKind.Password, "p a$$", "p a$$")]
    public void AFieldTakesOnlyWhatFits(TextKind kind, string pasted, string taken)
    {
        var editor = new TextEditor { Kind = kind };
        // Unfit characters are dropped one by one and the rest stays: losing the 3 and the bracket
        // in a name leaves two blanks side by side. The line break becomes a single blank in
        // ordinary text but vanishes from an address, and a minus counts only at the start of a
        // number.
        editor.Insert(pasted);
        Assert.Equal(taken, editor.State.Text);
    }

    [Fact]
    public void TheLimitCountsWhatIsReplacedAndCutsNoCharacter()
    {
        var editor = new TextEditor { Limit = 5 };
        editor.Begin("12345");
        // The text is full and nothing is selected, so the new character is dropped.
        editor.Insert("6");
        Assert.Equal("12345", editor.State.Text);

        editor.SelectAll();
        // The selected text is replaced, so all 5 places are free. The emoji takes two UTF-16
        // units, which makes 6 in all, and it is left out whole instead of being cut in half.
        editor.Insert("abcd👍");
        Assert.Equal("abcd", editor.State.Text);
    }

    [Fact]
    public void APasswordStaysOutOfTheClipboard()
    {
        _clipboard.Text = "before";
        var editor = Make("^secret|");
        editor.Kind = TextKind.Password;
        Press(editor, "Ctrl+C");
        // Cutting must leave both sides alone: nothing reaches the clipboard, and the text isn't
        // removed either.
        Press(editor, "Ctrl+X");
        Assert.Equal(("before", "secret"), (_clipboard.Text, editor.State.Text));
    }

    [Theory]
    [InlineData("One two", 5, "two")]
    [InlineData("One two", 3, " ")]
    [InlineData("One, two", 3, ",")]
    [InlineData("One two", 7, "two")]
    [InlineData("", 0, "")]
    public void ADoubleClickSelectsTheWord(string text, int index, string selected)
    {
        var editor = new TextEditor();
        editor.Begin(text);
        // A blank or a comma counts as a piece of its own. Index 7 lies behind the last letter of
        // "One two" and still selects "two".
        editor.SelectWord(index);
        Assert.Equal(selected, editor.State.Selected);
    }

    private static TextEditor Make(string marked)
    {
        var editor = new TextEditor();
        editor.Begin(marked.Replace("|", "").Replace("^", ""));
        // Each mark is looked up with the other one removed, so both indexes fit the clean text:
        // "One^ two|" gives caret 7 and anchor 3. The caret mark is required; without "^" the
        // anchor is the caret.
        int caret = marked.Replace("^", "").IndexOf('|');
        int anchor = marked.Replace("|", "").IndexOf('^');
        // The first move sets the anchor and the second stretches the selection from there, so the
        // order decides at which end the caret lands.
        editor.MoveTo(anchor < 0 ? caret : anchor);
        editor.MoveTo(caret, selects: true);
        return editor;
    }

    private static string Show(TextEditor editor)
    {
        var state = editor.State;
        if (state.Anchor == state.Caret)
            return state.Text.Insert(state.Caret, "|");
        string marks = state.Anchor < state.Caret ? "^|" : "|^";
        // The mark at the end goes in first, as one at the start would shift the end by one. With
        // anchor 4 and caret 7, "One two" becomes "One ^two|".
        return state.Text.Insert(state.End, marks[1..]).Insert(state.Start, marks[..1]);
    }

    /// <param name="key">A key with modifiers, a text in single quotes, or Space.</param>
    private void Press(TextEditor editor, string key, bool rightToLeft = false)
    {
        string[] parts = key.Split('+');
        var modifiers = KeyModifiers.None;
        // All parts but the last are modifiers: "Ctrl+Shift+Z" gives two and the key Z. The names
        // must be those of the enum members, or Parse throws.
        foreach (string modifier in parts[..^1])
            modifiers |= Enum.Parse<KeyModifiers>(modifier);
        // Typed text travels as text with Key.None, and other keys as a Key with no text.
        var stroke = key is "Space" || key[0] == '\''
            ? new Keystroke(Key.None, modifiers, key == "Space" ? " " : key.Trim('\''))
            : new Keystroke(Enum.Parse<Key>(parts[^1]), modifiers, "");
        TextKeys.Type(editor, stroke, _clipboard, rightToLeft);
    }
}

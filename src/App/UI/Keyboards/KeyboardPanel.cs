/*
 * Builds four rows of keys from keyboard.json and sends what they type to Field. Build makes each
 * key once; Show only swaps the labels, and a pressed letter key looks its sign up in the layout
 * of that moment. Type, Press and Clear reach the field through Use, which does nothing without
 * one. Shift flips between the two pages of a half, while Change swaps letters for signs and
 * remembers the page it left.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Events;

namespace Mirevo.UI.Keyboards;

/// <summary>The keys, which type into a text field as those of a real keyboard do.</summary>
public sealed class KeyboardPanel : BoxComponent, IKeepsSelection
{
    public const float Height = 4 * KeyHeight + 3 * Space.Tiny + 2 * Space.Normal;

    private const float Width = 720;
    private const float KeyHeight = 50;
    /// <summary>
    /// Ten keys and the nine gaps between them fill the width inside the padding.
    /// </summary>
    private const float KeyWidth = (Width - 2 * Space.Normal - 9 * Space.Tiny) / 10;
    private const float SideKeyWidth = 96;

    private readonly List<(Button Key, int Row, int Place)> _letters = [];
    private readonly List<(Button Key, string Term)> _words = [];
    private Dictionary<KeyboardLayout, string[]> _layouts = null!;
    private Button _change = null!;
    /// <summary>
    /// Where Change leads next. Build shows letters first, so this starts with signs.
    /// </summary>
    private KeyboardLayout _otherHalf = KeyboardLayout.PunctuationKeyboard;

    /// <summary>What the keys type into.</summary>
    public TextField? Field { get; set; }

    /// <summary>The learner wants no keys any more.</summary>
    public Signal Closed { get; } = new();

    public KeyboardLayout Layout { get; private set; }

    /// <summary>
    /// Rests on the order of the enum: signs from PunctuationKeyboard on, letters below it. Shift
    /// flips the lowest bit, so the pages have to pair as 0 and 1, 2 and 3.
    /// </summary>
    private bool HasSigns => Layout >= KeyboardLayout.PunctuationKeyboard;

    protected override void Build()
    {
        _layouts = ContentFile.Read<Dictionary<KeyboardLayout, string[]>>("keyboard.json");
        var column = Object.Add<Column>();
        (column.Spacing, column.Padding) = (Space.Tiny, Space.Normal);
        Object.Add<Background>().Surface = Surface.PanelInRoom; // Nothing shines through, as it covers forms.
        this.Sized(Width);
        AddLetters(AddRow(), 0);
        AddLetters(AddRow(), 1);
        var third = AddRow();
        // Shift and backspace have no width of their own: they share what the letters leave of the
        // row.
        AddIconKey(third, "expand_less", "keyboard/shift", Shift).Sized(0, KeyHeight).Grow();
        AddLetters(third, 2);
        AddIconKey(third, "arrow_back", "keyboard/backspace", () => Press(Key.Backspace)).Sized(0, KeyHeight).Grow();
        var last = AddRow();
        _change = AddKey(last, "", Change, SideKeyWidth);
        AddWord(last, "keyboard/clear", Clear, SideKeyWidth);
        AddWord(last, "keyboard/space", () => Type(" "), 0).Grow();
        AddWord(last, "keyboard/enter", () => Press(Key.Enter), SideKeyWidth);
        AddWord(last, "keyboard/close", Closed.Raise, SideKeyWidth);
        // Comes last, as it labels the letter keys and _change, which must exist by then.
        Show(KeyboardLayout.AlphabetKeyboard);
    }

    /// <summary>The keys are made before the learner's language is known, and others may come.</summary>
    protected override void OnEnable() => _words.ForEach(static word => word.Key.Label.Value = Localisation.GetText(word.Term));

    private Button AddWord(Row row, string term, Action press, float width)
    {
        var key = AddKey(row, "", press, width);
        _words.Add((key, term));
        return key;
    }

    private static Button AddKey(Row row, string text, Action press, float width)
    {
        var key = row.AddButton(text, press).Sized(width, KeyHeight);
        key.Object.Get<Row>().Padding = default;
        return key;
    }

    private static Button AddIconKey(Row row, string icon, string term, Action press) =>
        row.AddIconButton(icon, term, press, ControlStyle.Secondary);

    private Row AddRow() => this.AddRow(Space.Tiny, Align.Centre);

    private void AddLetters(Row row, int number)
    {
        // The layout with the value 0 decides how many keys a row has, so the others need at least
        // as many signs there, or SignAt fails.
        for (int i = 0; i < _layouts[default][number].Length; i++)
        {
            // Without this copy the lambdas would share i and read its final value, which is past
            // the end of the row.
            int place = i;
            var key = AddKey(row, "", () => Type(SignAt(number, place)), KeyWidth);
            key.Label.IsLiteral = true;
            _letters.Add((key, number, place));
        }
    }

    private string SignAt(int row, int place) => $"{_layouts[Layout][row][place]}";

    private void Show(KeyboardLayout layout)
    {
        Layout = layout;
        foreach (var (key, row, place) in _letters)
            key.Label.Value = SignAt(row, place);
        _change.Label.Value = HasSigns ? "abc" : "123";
    }

    /// <summary>The other page of letters or of signs, until it is pressed again.</summary>
    private void Shift() => Show((KeyboardLayout)((int)Layout ^ 1));

    /// <summary>From letters to signs and back, each as they were left.</summary>
    private void Change()
    {
        // Show overwrites Layout, so the page to come back to is kept first.
        var before = Layout;
        Show(_otherHalf);
        _otherHalf = before;
    }

    private void Clear() => Use(static field => field.Value = "");

    private void Type(string text) => Use(field => field.OnKey(new Keystroke(Key.None, KeyModifiers.None, text)));

    private void Press(Key key) => Use(field =>
    {
        // An Enter for which OnKey returns false submits the field; for other keys the result does
        // not matter.
        if (!field.OnKey(new Keystroke(key, KeyModifiers.None, "")) && key == Key.Enter)
            field.OnSubmit();
    });

    /// <summary>Whoever comes to the keys with a keyboard or a switch stays there.</summary>
    private void Use(Action<TextField> change)
    {
        if (!Field.Exists())
            return;
        var selection = UserInterface.Of(World).Selection;
        if (!selection.IsShown)
            selection.Select(Field.Object);
        change(Field);
    }
}

using System.Text;

namespace Mirevo.Engine.UI.Editing;

/// <summary>A text being edited: what typing, deleting and moving do to it. It knows nothing of windows and fonts.</summary>
public sealed class TextEditor
{
    private readonly Stack<EditState> _undone = [];
    private readonly Stack<EditState> _before = [];
    private EditState _state = new("", 0, 0);
    private TextSteps _steps = new("");

    /// <summary>The last change typed a letter, so that the next one belongs to the same step of undo.</summary>
    private bool _isTyping;

    public TextKind Kind { get; set; }

    /// <summary>Characters at most.</summary>
    public int Limit { get; set; } = int.MaxValue;

    /// <summary>Enter begins a new line.</summary>
    public bool HasLines { get; set; }

    public EditState State
    {
        get => _state;
        private set
        {
            if (value.Text != _state.Text)
                _steps = new TextSteps(value.Text);
            _state = value;
        }
    }

    /// <summary>Begins anew with a text, the caret behind it.</summary>
    public void Begin(string text)
    {
        State = new EditState(text, text.Length, text.Length);
        _before.Clear();
        _undone.Clear();
        _isTyping = false;
    }

    /// <summary>Puts as much as may be there in place of the selection.</summary>
    public void Insert(string text)
    {
        string taken = Take(text);
        if (taken.Length == 0)
            return;
        bool isLetter = taken.Length == 1 && !char.IsWhiteSpace(taken[0]) && State.Anchor == State.Caret;
        Replace(State.Start, State.End, taken, isLetter && _isTyping);
        _isTyping = isLetter;
    }

    /// <summary>Deletes the selection, or else what lies between the caret and an index.</summary>
    public void DeleteTo(int index)
    {
        var (start, end) = State.Anchor == State.Caret
            ? (Math.Min(index, State.Caret), Math.Max(index, State.Caret))
            : (State.Start, State.End);
        if (start < end)
            Replace(start, end, "");
    }

    /// <param name="selects">The anchor stays, so that the way is selected.</param>
    public void MoveTo(int index, bool selects = false)
    {
        index = Math.Clamp(index, 0, State.Text.Length);
        State = State with { Caret = index, Anchor = selects ? State.Anchor : index };
        _isTyping = false;
    }

    public void SelectAll() => State = State with { Anchor = 0, Caret = State.Text.Length };

    public void SelectWord(int index)
    {
        var (start, end) = _steps.WordAt(index);
        State = State with { Anchor = start, Caret = end };
    }

    public void Undo() => Restore(_before, _undone);

    public void Redo() => Restore(_undone, _before);

    /// <summary>Where a step from the caret leads. A password has no words to tell.</summary>
    public int StepFrom(int index, bool forward, bool byWord) => (forward, byWord, Kind) switch
    {
        (true, true, TextKind.Password) => State.Text.Length,
        (false, true, TextKind.Password) => 0,
        (true, true, _) => _steps.NextWord(index),
        (false, true, _) => _steps.PreviousWord(index),
        (true, false, _) => _steps.Next(index),
        (false, false, _) => _steps.Previous(index),
    };

    private void Replace(int start, int end, string text, bool continues = false)
    {
        if (!continues)
            _before.Push(State);
        _undone.Clear();
        _isTyping = false;
        int caret = start + text.Length;
        State = new EditState(string.Concat(State.Text.AsSpan(0, start), text, State.Text.AsSpan(end)), caret, caret);
    }

    private void Restore(Stack<EditState> from, Stack<EditState> to)
    {
        if (!from.TryPop(out var state))
            return;
        to.Push(State);
        State = state;
        _isTyping = false;
    }

    /// <summary>What the kind and the limit leave of a text.</summary>
    private string Take(string text)
    {
        int room = Limit - (State.Text.Length - State.Selected.Length);
        var taken = new StringBuilder();
        foreach (var character in text.ReplaceLineEndings(HasLines ? "\n" : " ").EnumerateRunes())
        {
            if (taken.Length + character.Utf16SequenceLength > room)
                break;
            bool isText = !Rune.IsControl(character) || character.Value == '\n';
            if (isText && Kind.Takes(character, isFirst: State.Start + taken.Length == 0))
                taken.Append(character);
        }
        return taken.ToString();
    }
}

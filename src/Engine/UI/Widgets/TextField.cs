using Mirevo.Engine.UI.Editing;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Text that the learner types. With its height left open, it makes room for <see cref="Error"/>.</summary>
public sealed partial class TextField : Control
{
    private const float MessageGap = 6;

    private readonly TextEditor _editor = new();
    private readonly FieldText _text;
    private Text _placeholder = null!;
    private Row _message = null!;
    private Text _error = null!;
    private int _lines = 1;

    public TextField() => _text = new FieldText(_editor);

    public Signal<string> Changed { get; } = new();

    /// <summary>Enter was pressed.</summary>
    public Signal<string> Submitted { get; } = new();

    /// <summary>Typing goes here from now on (true), or no longer.</summary>
    public Signal<bool> Edited { get; } = new();

    public string Value
    {
        get => _editor.State.Text;
        set
        {
            if (Value == value)
                return;
            SetQuietly(value);
            Changed.Raise(value);
        }
    }

    /// <summary>Shows while the field is empty.</summary>
    public string Placeholder { get => _placeholder.Value; set => _placeholder.Value = value; }

    public TextKind Kind
    {
        get => _editor.Kind;
        set
        {
            _editor.Kind = value;
            ShowEdit();
        }
    }

    /// <summary>Characters at most.</summary>
    public int Limit { get => _editor.Limit; set => _editor.Limit = value; }

    /// <summary>With more than one, enter begins a new line; a text with still more lines scrolls.</summary>
    public int Lines
    {
        get => _lines;
        set
        {
            _lines = value;
            _editor.HasLines = value > 1;
            MarkResized();
        }
    }

    /// <summary>Enter submits although there are several lines; with shift it begins a new one.</summary>
    public bool SendsOnEnter { get; set; }

    /// <summary>A press on nothing in particular leaves the learner typing here.</summary>
    public bool KeepsSelection { get; set; }

    /// <summary>What is wrong with the text, shown below the field; empty for nothing.</summary>
    public string Error
    {
        get => _error.Value;
        set
        {
            _error.Value = value;
            _message.Object.ActiveSelf = value.Length > 0;
            // Inside the box if that grows, and otherwise below it.
            _message.Box.Pivot = new Vector2(0.5f, Box.Height is null ? 0 : 1);
            MarkResized();
        }
    }

    public override SKColor Ink => ControlStyle.Field[State].Ink;

    public override float ContentWidth => 3 * Metrics.Column;

    private Surface Surface => (IsInteractable, Error.Length > 0, _isEdited) switch
    {
        (true, true, _) => ControlStyle.FieldWrong,
        (true, _, true) => ControlStyle.FieldFocused,
        (true, _, _) when State == ControlState.Pressed => ControlStyle.Field.Normal.Surface,
        _ => ControlStyle.Field[State].Surface,
    };

    public override float ContentHeight(float width) => FieldText.HeightOf(Lines) + MessageHeight(width);

    /// <summary>Changes the text without telling anybody.</summary>
    public void SetQuietly(string value)
    {
        _editor.Begin(value);
        ShowEdit();
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        UpdateText();
        Surface.Paint(canvas, bounds with { Bottom = bounds.Bottom - MessageHeight(bounds.Width) });
        _text.Paint(canvas, Ink, _isEdited, _showsCaret);
    }

    protected override void Build()
    {
        _placeholder = this.AddText("", colour: Palette.TextSoft).Sized(height: Metrics.Field)
            .FillAlong(Anchor.Top, new Edges(Metrics.FieldPadding + FieldText.CaretWidth, 0, Metrics.FieldPadding, 0));
        (_placeholder.Across, _placeholder.MaxLines, _placeholder.Overflow) =
            (Align.Centre, 1, Typography.Overflow.Ellipsis);

        _message = this.AddRow(MessageGap).FillAlong(Anchor.Bottom);
        _message.Across = Align.Start;
        _message.AddIcon("error", Metrics.IconSmall, Palette.Negative);
        _error = _message.AddText("", TypeStyle.Small, Palette.Negative).Grow();
        _message.Object.ActiveSelf = false;
    }

    private float MessageHeight(float width) =>
        Error.Length > 0 && Box.Height is null ? MessageGap + _message.Box.WantedHeight(width) : 0;

    private void UpdateText() =>
        _text.Update(Box.Size.X, Box.Size.Y - MessageHeight(Box.Size.X), Box.IsRightToLeft);

    /// <summary>Shows what changed, and the caret at once.</summary>
    private void ShowEdit()
    {
        _placeholder.Object.ActiveSelf = Value.Length == 0 && _text.Composition.Text.Length == 0;
        _lastUse = World.Clock.UnscaledTime;
        _showsCaret = _isEdited;
        UpdateText();
        _text.Reveal();
        if (_isEdited)
            PlaceInputMethod();
        MarkChanged();
    }
}

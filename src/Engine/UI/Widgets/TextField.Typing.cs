/*
 * Turns focus, pointer, keys and input-method text into edits of _editor, with _text translating
 * between points and character positions. Handlers that edit or move the caret finish with
 * ShowEdit, which lays the text out again, scrolls to the caret and restarts its blinking.
 * OnSelect begins editing; OnDeselect and OnDisable both end it through EndEditing.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Editing;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Widgets;

// What happens while the learner types, and how it comes to that.
public sealed partial class TextField : IPressHandler, IDragHandler, IScrollHandler, ITypingHandler
{
    private const float BlinkSeconds = 0.5f;

    private bool _isEdited;
    private bool _showsCaret;
    private double _lastUse;

    /// <summary>Where moves up and down keep to, so that short lines do not lead them astray.</summary>
    private float? _column;

    public override void OnSelect(bool byKeyboard)
    {
        base.OnSelect(byKeyboard);
        _isEdited = true;
        ShowEdit();
        Edited.Raise(true);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        EndEditing();
    }

    MouseCursor IPressHandler.CursorAt(PointerEvent pointer) => MouseCursor.Text;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        int index = _text.IndexAt(pointer.On(Box));
        if (pointer.Clicks == 1)
            _editor.MoveTo(index);
        else if (pointer.Clicks == 2)
            _editor.SelectWord(index);
        else
            _editor.SelectAll();
        ShowEdit();
    }

    public void OnDrag(PointerEvent pointer)
    {
        // Only the caret's end of the selection moves; the other stays where the press put it.
        _editor.MoveTo(_text.IndexAt(pointer.On(Box)), selects: true);
        ShowEdit();
    }

    public bool OnScroll(PointerEvent pointer)
    {
        bool moved = _text.ScrollBy(-pointer.Delta.Y * Metrics.Row);
        if (moved)
            MarkChanged();
        return moved;
    }

    public bool OnKey(Keystroke stroke)
    {
        // Comes before the editor sees the key, so this Enter adds no line; with shift it goes on
        // to the editor.
        if (SendsOnEnter && stroke.Key == Key.Enter && (stroke.Modifiers & KeyModifiers.Shift) == 0)
        {
            OnSubmit();
            return true;
        }
        string before = Value;
        var clipboard = World.Services.Get<InputState>().Clipboard;
        // Moves by wrapped line come first, and only where there are several lines; what they
        // decline goes to TextKeys.
        bool isTaken = (_editor.HasLines && MoveByLine(stroke))
            || TextKeys.Type(_editor, stroke, clipboard, _text.IsRightToLeft);
        ShowEdit();
        // Keys that only move the caret or select leave the text equal and raise nothing.
        if (Value != before)
            Changed.Raise(Value);
        return isTaken;
    }

    public void OnCompose(string text, int caret)
    {
        _text.Composition = (text, caret);
        ShowEdit();
    }

    public override void OnSubmit() => Submitted.Raise(Value);

    protected override void Act()
    {
        // The press has put the caret already.
    }

    protected override void Update()
    {
        if (!_isEdited)
            return;
        // Shown for the first half of each second since the last use: at 0.7 seconds it is hidden,
        // at 1.2 it shows again.
        bool shows = (World.Clock.UnscaledTime - _lastUse) % (2 * BlinkSeconds) < BlinkSeconds;
        if (shows == _showsCaret)
            return;
        _showsCaret = shows;
        // Repaints just the caret's area, and only when it turns on or off.
        MarkChanged(_text.Caret);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        EndEditing();
    }

    /// <summary>Up, down, and the ends of a line, which depend on how the text wraps.</summary>
    private bool MoveByLine(Keystroke stroke)
    {
        bool isVertical = stroke.Key is Key.UpArrow or Key.DownArrow;
        _column = isVertical ? _column ?? _text.Caret.MidX : null;
        bool ofText = (stroke.Modifiers & KeyModifiers.Ctrl) != 0;
        // Home and End with ctrl are left to TextKeys, as they do not depend on wrapping.
        if (!isVertical && (ofText || stroke.Key is not (Key.Home or Key.End)))
            return false;
        int target = isVertical
            ? _text.IndexInNextLine(stroke.Key == Key.UpArrow, _column!.Value)
            : _text.EdgeOfLine(stroke.Key == Key.End);
        _editor.MoveTo(target, selects: (stroke.Modifiers & KeyModifiers.Shift) != 0);
        return true;
    }

    /// <summary>Tells the system's input method where to show its list of words.</summary>
    private void PlaceInputMethod()
    {
        if (Box.Canvas is not { IsInRoom: false } canvas || World.Services.Find<InputState>() is not { } input)
            return;
        // Mouse units per canvas unit: a view 1600 wide over a canvas 800 wide gives 2, used for
        // both axes.
        float mouseUnits = input.ViewSize.X / canvas.Box.Size.X;
        var corner = Vector2.Transform(Vector2.Zero, Box.ToCanvas);
        input.Text.SetArea(corner * mouseUnits, Box.Size * mouseUnits, _text.Caret.Left * mouseUnits);
    }

    private void EndEditing()
    {
        if (!_isEdited)
            return;
        // Cleared before ShowEdit, which then hides the caret and leaves the input method alone.
        // It also makes a second call do nothing, so Edited tells of the end once.
        _isEdited = false;
        _text.Composition = ("", 0);
        // Moving to where the caret already is drops the selection.
        _editor.MoveTo(_editor.State.Caret);
        ShowEdit();
        Edited.Raise(false);
    }
}

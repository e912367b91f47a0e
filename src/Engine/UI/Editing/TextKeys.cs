/*
 * Turns one keystroke into calls on a TextEditor, which holds the text, caret and undo steps;
 * nothing is kept here between calls. Type tries the stroke's text first, then a shortcut, then
 * the key itself, so a shortcut that UseShortcut does not know still reaches Press. The result
 * says whether the stroke is used up, even where the text stayed as it was.
 */
using Mirevo.Engine.Input;

namespace Mirevo.Engine.UI.Editing;

/// <summary>What the keys do to a text.</summary>
public static class TextKeys
{
    /// <param name="rightToLeft">The left arrow leads on.</param>
    /// <returns>False for keys that mean nothing in a text, such as tab.</returns>
    public static bool Type(TextEditor editor, Keystroke stroke, Clipboard clipboard, bool rightToLeft)
    {
        if (stroke.Text.Length > 0)
            editor.Insert(stroke.Text);
        else if (stroke.IsShortcut && UseShortcut(editor, stroke, clipboard))
            return true;
        else
            return Press(editor, stroke, rightToLeft);
        return true;
    }

    private static bool Press(TextEditor editor, Keystroke stroke, bool rightToLeft)
    {
        bool selects = (stroke.Modifiers & KeyModifiers.Shift) != 0;
        bool byWord = (stroke.Modifiers & (OperatingSystem.IsMacOS() ? KeyModifiers.Alt : KeyModifiers.Ctrl)) != 0;
        switch (stroke.Key)
        {
            case Key.LeftArrow or Key.RightArrow:
                // The comparison flips the direction for right-to-left text: the left arrow gives
                // false != true, which is forward.
                Step(editor, stroke.Key == Key.RightArrow != rightToLeft, byWord, selects);
                return true;
            case Key.Home:
                editor.MoveTo(0, selects);
                return true;
            case Key.End:
                editor.MoveTo(editor.State.Text.Length, selects);
                return true;
            case Key.Backspace or Key.Delete:
                // With a selection, DeleteTo ignores this index and deletes the selection. At
                // either end of the text the step leads nowhere, and nothing is deleted.
                editor.DeleteTo(editor.StepFrom(editor.State.Caret, stroke.Key == Key.Delete, byWord));
                return true;
            case Key.Enter when editor.HasLines:
                editor.Insert("\n");
                return true;
            default:
                // Other keys count as used, so that space, for one, does not also press something.
                // Enter gets here only in a text without lines.
                return stroke.Key is not (Key.Enter or Key.Tab or Key.Escape or Key.UpArrow or Key.DownArrow);
        }
    }

    /// <summary>Without selecting, an arrow leaves a selection at the end that it points to.</summary>
    private static void Step(TextEditor editor, bool forward, bool byWord, bool selects)
    {
        var state = editor.State;
        // With 2 to 5 selected and the caret at 5, the left arrow goes to 2, not 4. By word, the
        // step starts from the caret all the same.
        bool leaves = !selects && !byWord && state.Anchor != state.Caret;
        int target = leaves
            ? forward ? state.End : state.Start
            : editor.StepFrom(state.Caret, forward, byWord);
        editor.MoveTo(target, selects);
    }

    private static bool UseShortcut(TextEditor editor, Keystroke stroke, Clipboard clipboard)
    {
        bool hasShift = (stroke.Modifiers & KeyModifiers.Shift) != 0;
        switch (stroke.Key)
        {
            case Key.A:
                editor.SelectAll();
                return true;
            case Key.C or Key.X:
                // A password or an empty selection leaves the clipboard as it was, but the key is
                // still used up.
                if (editor.Kind != TextKind.Password && editor.State.Selected is { Length: > 0 } selected)
                {
                    clipboard.Text = selected;
                    if (stroke.Key == Key.X)
                        editor.DeleteTo(editor.State.Caret);
                }
                return true;
            case Key.V:
                editor.Insert(clipboard.Text);
                return true;
            case Key.Z when !hasShift:
                editor.Undo();
                return true;
            // Z gets here only with shift, as the case above takes it without.
            case Key.Z or Key.Y:
                editor.Redo();
                return true;
            default:
                return false;
        }
    }
}

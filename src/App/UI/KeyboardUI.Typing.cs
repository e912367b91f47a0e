using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Events;

namespace Mirevo.UI;

// The computer's own keyboard works like the pad.
public partial class KeyboardUI : ITypingHandler
{
    public bool OnKey(Keystroke stroke)
    {
        // Somebody who moves about by keyboard presses the button that they are on.
        if (UserInterface.Of(World).Selection.Selected?.Find<Control>() is { IsFocused: true } && stroke.Text.Length == 0)
            return false;
        switch (stroke.Key)
        {
            case Key.Enter:
                Validate();
                return true;
            case Key.Backspace:
                Backspace();
                return true;
            case Key.V when stroke.IsShortcut:
                Paste(World.Services.Get<InputState>().Clipboard.Text);
                return true;
            default:
                foreach (char letter in stroke.Text.Where(char.IsAsciiLetterOrDigit))
                    KeyPressed($"{char.ToUpperInvariant(letter)}");
                return stroke.Text.Length > 0 || stroke.Key == Key.Space;
        }
    }

    public void OnCompose(string text, int caret)
    {
        // Codes have no characters that need an input method.
    }

    protected override void Update()
    {
        var selection = UserInterface.Of(World).Selection;
        if (selection.Selected is null && IsTopLayer())
            selection.Select(Object);
    }
}

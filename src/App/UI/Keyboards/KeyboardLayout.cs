namespace Mirevo.UI.Keyboards;

/// <summary>The pages of the keyboard on the screen. Content/keyboard.json has the signs of each, row by row.</summary>
public enum KeyboardLayout
{
    AlphabetKeyboard,
    AlphabetKeyboardCapital,
    PunctuationKeyboard,

    /// <summary>Accented letters.</summary>
    PunctuationKeyboardShift,
}

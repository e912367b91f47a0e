namespace Mirevo.Engine.Input;

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    Ctrl = 2,
    Alt = 4,

    /// <summary>The Command key of a Mac, the Windows key elsewhere.</summary>
    Meta = 8,
}

/// <summary>
/// One step of typing: a key that went down or repeats, or text that the keyboard or input method made. A letter key
/// gives both, key first.
/// </summary>
/// <param name="Key">None for text.</param>
/// <param name="Text">Empty for keys.</param>
/// <param name="IsRepeat">The key is held down and the system repeats it.</param>
public readonly record struct Keystroke(Key Key, KeyModifiers Modifiers, string Text, bool IsRepeat = false)
{
    /// <summary>The modifier that this system uses for shortcuts such as copy and paste is down, and no other.</summary>
    public bool IsShortcut =>
        (Modifiers & ~KeyModifiers.Shift) == (OperatingSystem.IsMacOS() ? KeyModifiers.Meta : KeyModifiers.Ctrl);
}

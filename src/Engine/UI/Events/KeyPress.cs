using SDL;

namespace Mirevo.Engine.UI.Events;

/// <summary>A key that went down, or repeats.</summary>
public readonly record struct KeyPress(SDL_Keycode Key, bool Shift = false, bool Control = false, bool Alt = false);

using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI.Events;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

/// <summary>What a mouse, finger or ray does on a canvas.</summary>
/// <param name="Position">On the canvas, in reference pixels from its upper left corner.</param>
/// <param name="Delta">How far the pointer moved, or the wheel turned, since the last event.</param>
/// <param name="Clicks">1 for a click, 2 for a double click.</param>
public readonly record struct PointerEvent(
    Vector2 Position, Vector2 Delta = default, PointerButton Button = PointerButton.Left, int Clicks = 1)
{
    /// <summary>What lies under the pointer, which may be deep below the object that handles the event.</summary>
    public SceneObject? Target { get; init; }

    /// <summary>The position from a box's upper left corner.</summary>
    public Vector2 On(Box box) => box.FromCanvas(Position);
}

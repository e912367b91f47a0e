namespace Mirevo.Engine.UI.Events;

/// <summary>What a mouse, finger or ray does on a canvas.</summary>
/// <param name="Position">On the canvas, in reference pixels from its upper left corner.</param>
/// <param name="Delta">How far the pointer moved, or the wheel turned, since the last event.</param>
/// <param name="Clicks">1 for a click, 2 for a double click.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Delta = default, int Clicks = 1)
{
    /// <summary>The position from the upper left corner of a box.</summary>
    public Vector2 On(Box box) => box.FromCanvas(Position);
}

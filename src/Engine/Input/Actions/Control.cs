namespace Mirevo.Engine.Input.Actions;

/// <summary>One thing on a device that a binding can name, such as a key or a stick.</summary>
internal abstract class Control
{
    public virtual bool WasPressed => false;

    public virtual bool WasReleased => false;

    /// <summary>Buttons give 0 or 1 in x.</summary>
    public abstract Vector2 Value { get; }
}

internal sealed class ButtonControl<TButton>(ButtonDevice<TButton> device, TButton button) : Control
    where TButton : struct, Enum
{
    public override bool WasPressed => device.WasPressed(button);

    public override bool WasReleased => device.WasReleased(button);

    public override Vector2 Value => device.IsHeld(button) ? Vector2.UnitX : Vector2.Zero;
}

internal sealed class ValueControl(Func<Vector2> read) : Control
{
    public override Vector2 Value => read();
}

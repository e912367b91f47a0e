namespace Mirevo.Engine;

/// <summary>The parts of a frame that subsystems join; the order is in <see cref="World.RunFrame"/>.</summary>
public sealed class FramePhases
{
    /// <summary>Window events become this frame's input state.</summary>
    public event Action? Input;

    /// <summary>After the components of each fixed step.</summary>
    public event Action? Physics;

    public event Action? Animation;

    public event Action? InverseKinematics;

    /// <summary>Panels are laid out and painted, right before they are drawn.</summary>
    public event Action? Interface;

    public event Action? Drawing;

    internal void Clear() => Input = Physics = Animation = InverseKinematics = Interface = Drawing = null;

    internal void RunInput() => Input?.Invoke();

    internal void RunPhysics() => Physics?.Invoke();

    internal void RunAnimation() => Animation?.Invoke();

    internal void RunInverseKinematics() => InverseKinematics?.Invoke();

    internal void RunInterface() => Interface?.Invoke();

    internal void RunDrawing() => Drawing?.Invoke();
}

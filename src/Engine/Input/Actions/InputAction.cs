namespace Mirevo.Engine.Input.Actions;

/// <summary>Something the learner can do, whatever key or button does it. It rests while its map is disabled.</summary>
public sealed class InputAction
{
    private readonly InputActionMap _map;

    internal InputAction(InputActionMap map, string name, IEnumerable<string> paths)
    {
        _map = map;
        Name = name;
        Bindings = [.. paths.Select(static (path, index) => new InputBinding(path, index == 0 ? "" : $"{index + 1}"))];
    }

    /// <summary>In the frame of a press, before anything is updated.</summary>
    public event Action? Performed;

    public string Name { get; }

    /// <summary>Written like "keyboardControls/next".</summary>
    public string Path => $"{_map.Name}/{Name}";

    public IReadOnlyList<InputBinding> Bindings { get; }

    public bool WasPressed { get; private set; }

    public bool WasReleased { get; private set; }

    /// <summary>How far a button is pressed (0 or 1), or where a stick or the pointer is.</summary>
    public Vector2 Value { get; private set; }

    public bool IsHeld => Value != Vector2.Zero;

    internal void Read(InputState input)
    {
        Rest();
        // PERF: foreach over the interface would allocate in each frame.
        for (int i = 0; i < Bindings.Count; i++)
        {
            var control = Bindings[i].ControlOf(input);
            WasPressed |= control.WasPressed;
            WasReleased |= control.WasReleased;
            if (Value == Vector2.Zero)
                Value = control.Value;
        }
    }

    internal void Rest()
    {
        WasPressed = false;
        WasReleased = false;
        Value = default;
    }

    internal void Announce() => Performed?.Invoke();
}

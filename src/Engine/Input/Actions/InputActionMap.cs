/*
 * Switches a group of actions as one: while the map is enabled, Read updates them in the order
 * they were added and collects those just pressed, and while it is disabled they are not read.
 */
namespace Mirevo.Engine.Input.Actions;

/// <summary>Actions that are switched on and off together.</summary>
public sealed class InputActionMap
{
    private readonly List<InputAction> _actions = [];
    private bool _isEnabled;

    internal InputActionMap(string name) => Name = name;

    public string Name { get; }

    public IReadOnlyList<InputAction> Actions => _actions;

    public bool IsEnabled
    {
        get => _isEnabled;
        set
        {
            _isEnabled = value;
            // Read skips a disabled map, so its actions are put to rest here instead of keeping
            // what they last read.
            if (!value)
                _actions.ForEach(static action => action.Rest());
        }
    }

    public InputAction Add(string name, params string[] paths)
    {
        var action = new InputAction(this, name, paths);
        _actions.Add(action);
        return action;
    }

    public InputAction Get(string name) => _actions.Find(action => action.Name == name)
        ?? throw new InvalidOperationException($"Action map \"{Name}\" has no action \"{name}\".");

    internal void Read(InputState input, List<InputAction> pressed)
    {
        if (!IsEnabled)
            return;
        foreach (var action in _actions)
        {
            action.Read(input);
            if (action.WasPressed)
                pressed.Add(action);
        }
    }
}

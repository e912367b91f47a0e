using Newtonsoft.Json;

namespace Mirevo.Engine.Input.Actions;

/// <summary>All named actions of the application, and the learner's own keys for them.</summary>
public sealed class InputActions
{
    private readonly World _world;
    private readonly List<InputActionMap> _maps = [];
    private readonly List<InputAction> _pressed = [];

    internal InputActions(World world) => _world = world;

    /// <summary>A new map, disabled until its actions are wanted.</summary>
    public InputActionMap AddMap(string name)
    {
        var map = new InputActionMap(name);
        _maps.Add(map);
        return map;
    }

    /// <summary>The learner's own bindings as JSON, for <see cref="LoadOverrides"/>; empty when there are none.</summary>
    public string OverridesAsJson()
    {
        var changed =
            from action in _maps.SelectMany(static map => map.Actions)
            from binding in action.Bindings
            where binding.OverridePath is not null
            select new BindingOverride { Action = action.Path, ID = binding.ID, Path = binding.EffectivePath };
        var overrides = new BindingOverrides { Bindings = [.. changed] };
        return overrides.Bindings.Count == 0 ? "" : JsonConvert.SerializeObject(overrides);
    }

    /// <summary>Replaces all overrides. Text that cannot be read throws a JsonException and changes nothing.</summary>
    public void LoadOverrides(string json)
    {
        var loaded = JsonConvert.DeserializeObject<BindingOverrides>(json)?.Bindings ?? [];
        foreach (var action in _maps.SelectMany(static map => map.Actions))
        {
            foreach (var binding in action.Bindings)
                binding.OverridePath = loaded.FirstOrDefault(item => item.IsFor(action, binding))?.Path;
        }
    }

    internal void MakeFrame(InputState input)
    {
        _pressed.Clear();
        foreach (var map in _maps)
            map.Read(input, _pressed);
        // A map that a handler enables begins with the next press; what a handler disables stays silent.
        foreach (var action in _pressed)
        {
            if (action.WasPressed)
                Announce(action);
        }
    }

    private void Announce(InputAction action)
    {
        try
        {
            action.Announce();
        }
        catch (Exception error) when (!_world.StopsOnErrors)
        {
            Log.Error("Input", $"{action.Path} failed", error);
        }
    }
}

using Mirevo.Core.Commands;
using Mirevo.Engine;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Actions;
using Newtonsoft.Json;

namespace Mirevo.Accessibility;

/// <summary>The five keys that are enough to use everything. Learners can put others in their place.</summary>
public sealed class KeyboardControls
{
    /// <summary>Keys that do something else already: answers, the arrows of the selection, and what plays.</summary>
    private static readonly HashSet<Key> _taken =
    [
        Key.LeftArrow, Key.RightArrow, Key.UpArrow, Key.DownArrow, Key.Period, Key.Comma, Key.End,
        Key.LeftShift, Key.RightShift, Key.LeftCtrl, Key.RightCtrl, Key.LeftAlt, Key.RightAlt, Key.LeftMeta, Key.RightMeta,
    ];

    private readonly InputActions _actions;
    private readonly InputActionMap _map;
    private string? _kept;

    private KeyboardControls(InputState input)
    {
        _actions = input.Actions;
        _map = _actions.AddMap("keyboardControls");
        Add(KeyboardActions.Next, Key.Tab);
        Add(KeyboardActions.Cancel, Key.Escape);
        Add(KeyboardActions.Submit, Key.Enter);
        Add(KeyboardActions.Pause, Key.P);
        Add(KeyboardActions.ReadText, Key.R);
        Load();
    }

    public enum KeyboardActions
    {
        Next,
        Cancel,
        Submit,
        Pause,
        ReadText,
    }

    /// <summary>Null without a keyboard.</summary>
    public static KeyboardControls? Find(World world) =>
        world.Services.Find<KeyboardControls>()
        ?? (world.Services.Find<InputState>() is { } input ? world.Services.Add(new KeyboardControls(input)) : null);

    /// <summary>What a key does; null for nothing of this.</summary>
    public Command? CommandOf(Key key)
    {
        string path = ControlNames.PathOf(key);
        foreach (var action in Enum.GetValues<KeyboardActions>())
        {
            if (BindingOf(action).EffectivePath == path)
                return Enum.Parse<Command>($"{action}");
        }
        return null;
    }

    /// <summary>The name of a key as bindings have it, such as "tab".</summary>
    public string KeyOf(KeyboardActions action) => BindingOf(action).EffectivePath.Split('/', 2)[1];

    /// <summary>Puts another key in place. If it was that of another action, the two change places.</summary>
    /// <returns>False for a key that is needed otherwise.</returns>
    public bool Rebind(KeyboardActions action, Key key)
    {
        if (_taken.Contains(key) || key is >= Key.Digit0 and <= Key.Digit9)
            return false;
        var (binding, path) = (BindingOf(action), ControlNames.PathOf(key));
        foreach (var other in Enum.GetValues<KeyboardActions>())
        {
            if (BindingOf(other).EffectivePath == path)
                BindingOf(other).OverridePath = binding.EffectivePath;
        }
        binding.OverridePath = path;
        return true;
    }

    /// <summary>Keeps the keys at once: they count already, whatever becomes of the other settings.</summary>
    public void Save()
    {
        _kept = _actions.OverridesAsJson();
        Keys.KeyboardActionsRebind.Set(_kept, Layer.Own);
        ConfigManager.SavePersistent();
    }

    /// <summary>Takes the keys that were kept. Where nobody can read them, the usual ones count.</summary>
    public void Load()
    {
        if (_kept == Keys.KeyboardActionsRebind.Value)
            return;
        _kept = Keys.KeyboardActionsRebind.Value;
        try
        {
            _actions.LoadOverrides(_kept);
        }
        catch (JsonException error)
        {
            MVLogger.Error("Keyboard", $"The learner's own keys cannot be read, so the usual ones count: {error.Message}");
        }
    }

    private void Add(KeyboardActions action, Key key) => _map.Add($"{action}".ToLowerInvariant(), ControlNames.PathOf(key));

    private InputBinding BindingOf(KeyboardActions action) => _map.Actions[(int)action].Bindings[0];
}

/*
 * Keeps one set of playback keys and one list of listeners per world, as a service that Of creates
 * on first use. ShortcutController polls the actions while content plays and hands each request to
 * Raise, which calls the subscribers of Requested.
 */
using Mirevo.Engine;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Actions;

namespace Mirevo.StepGraph.Shortcuts;

/// <summary>The keys for what plays, and who listens for them.</summary>
internal sealed class Shortcuts
{
    private Shortcuts(World world)
    {
        // Without input the three actions stay null, while Requested and Raise still work.
        if (world.Services.Find<InputState>() is not { } input)
            return;
        var map = input.Actions.AddMap("shortcuts");
        FastForward = map.Add("fastForward", "<Keyboard>/period", "<Gamepad>/rightShoulder");
        Rewind = map.Add("rewind", "<Keyboard>/comma", "<Gamepad>/leftShoulder");
        Skip = map.Add("skip", "<Keyboard>/end", "<Gamepad>/buttonNorth");
        map.IsEnabled = true;
    }

    public event Action<ControlEvent>? Requested;

    public InputAction? FastForward { get; }

    public InputAction? Rewind { get; }

    public InputAction? Skip { get; }

    public static Shortcuts Of(World world) => world.Services.Find<Shortcuts>() ?? world.Services.Add(new Shortcuts(world));

    public void Raise(ControlEvent control) => Requested?.Invoke(control);
}

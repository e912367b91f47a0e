using Mirevo.Controls;
using Mirevo.Engine;

namespace Mirevo.Activities.Teleprompter;

/// <summary>With a headset, a push of the stick makes every teleprompter faster (up) or slower (down).</summary>
public sealed class AutocueController : Component
{
    public const string Up = "up";
    public const string Down = "down";

    /// <summary>How far the stick has to be pushed, from 0 to 1.</summary>
    private const float Push = 0.3f;

    // One push gives one command.
    private bool _vrJoypadReleased = true;

    public static event Action<string> ControllerCommand
    {
        add => Commands.Of(World.Current).Given += value;
        remove => Commands.Of(World.Current).Given -= value;
    }

    /// <summary>For buttons that do the same.</summary>
    public static void ControllerButtonPressed(string command) => Commands.Of(World.Current).Give(command);

    protected override void Update()
    {
        if (!AppSettings.Features.VR || MVInput.Current is not { } input)
            return;
        float push = input.GetAxis(ButtonType.Joypad, HandType.Dominant).Y;
        if (Math.Abs(push) < Push)
            _vrJoypadReleased = true;
        if (Math.Abs(push) <= Push || !_vrJoypadReleased)
            return;
        _vrJoypadReleased = false;
        input.Haptic(HapticType.Confirm, HandType.Right);
        ControllerButtonPressed(push > 0 ? Up : Down);
    }

    private sealed class Commands
    {
        public event Action<string>? Given;

        public static Commands Of(World world) => world.Services.Find<Commands>() ?? world.Services.Add(new Commands());

        public void Give(string command) => Given?.Invoke(command);
    }
}

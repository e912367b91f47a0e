/*
 * Checks how MVInput turns mouse and controller states into buttons and hands. A test adds one
 * kind of input component, which is then reached through MVInput.Current, and Press feeds SDL
 * mouse events into the InputState. With the simulated headset the same click arrives as the
 * trigger of its right controller.
 */
using Mirevo.Controls;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using SDL;

namespace Mirevo.App.Tests.Controls;

public sealed class InputTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly InputState _devices;

    /// <summary>
    /// The devices join the services before a test adds its input component.
    /// </summary>
    public InputTests() => _devices = _app.World.Services.Add(new InputState(_app.World));

    private static MVInput Input => MVInput.Current!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ALeftClickIsTheTriggerOfEitherHand()
    {
        new SceneObject("Input").Add<NoVR_Input>();
        Press(down: true);
        Assert.True(Input.GetDown(ButtonType.Trigger, HandType.Dominant));
        Assert.True(Input.GetDown(ButtonType.MouseLeft, HandType.Left));
        Assert.False(Input.GetDown(ButtonType.Grip, HandType.Dominant));
        // A press is "down" for one frame only. After the next one the button merely counts as
        // held.
        _app.RunFrame();
        Assert.False(Input.GetDown(ButtonType.Trigger, HandType.Dominant));
        Assert.True(Input.Get(ButtonType.MouseLeft, HandType.Mouse));

        Input.OverrideDownInput();
        // The override reports a press without a new click, and it has run out after the short run
        // below.
        Assert.True(Input.GetDown(ButtonType.Trigger, HandType.Dominant));
        _app.Run(0.2);
        Assert.False(Input.GetDown(ButtonType.Trigger, HandType.Dominant));
    }

    [Fact]
    public void WithAHeadsetOnlyItsControllersCount()
    {
        var headset = new SimulatedHeadset();
        _devices.Headset = headset;
        new SceneObject("Input").Add<EngineXRInput>();
        Press(down: true);
        Assert.True(Input.GetDown(ButtonType.Trigger, HandType.Dominant));
        // The click reaches the right controller, which is the dominant hand here, so the other
        // hand must stay silent.
        Assert.False(Input.GetDown(ButtonType.Trigger, HandType.NonDominant));
        Assert.False(Input.GetDown(ButtonType.MouseLeft, HandType.Dominant));
        Press(down: false);
        Assert.True(Input.GetUp(ButtonType.Trigger, HandType.Right));

        Input.Haptic(HapticType.Confirm, HandType.Right);
        Assert.Equal([new Vibration(0.5f, 0.1f)], ((SimulatedHand)headset.RightHand).Vibrations);
        Assert.Equal(ControllerType.Pico_4, Input.GetControllerType());
    }

    /// <summary>Presses or lets go of the left mouse button.</summary>
    private void Press(bool down)
    {
        _devices.Receive(new SDL_Event
        {
            button = new SDL_MouseButtonEvent
            {
                type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
                button = SDL3.SDL_BUTTON_LEFT,
                down = down,
            },
        });
        // The event takes effect with this frame. A caller must ask GetDown or GetUp before
        // running another.
        _app.RunFrame();
    }
}

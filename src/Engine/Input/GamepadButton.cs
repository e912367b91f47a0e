using static SDL.SDL_GamepadButton;

namespace Mirevo.Engine.Input;

/// <summary>Buttons by their place, because makers print different letters on them.</summary>
public enum GamepadButton
{
    ButtonSouth = SDL_GAMEPAD_BUTTON_SOUTH,
    ButtonEast = SDL_GAMEPAD_BUTTON_EAST,
    ButtonWest = SDL_GAMEPAD_BUTTON_WEST,
    ButtonNorth = SDL_GAMEPAD_BUTTON_NORTH,
    Select = SDL_GAMEPAD_BUTTON_BACK,
    Start = SDL_GAMEPAD_BUTTON_START,
    LeftStickPress = SDL_GAMEPAD_BUTTON_LEFT_STICK,
    RightStickPress = SDL_GAMEPAD_BUTTON_RIGHT_STICK,
    LeftShoulder = SDL_GAMEPAD_BUTTON_LEFT_SHOULDER,
    RightShoulder = SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER,
    DpadUp = SDL_GAMEPAD_BUTTON_DPAD_UP,
    DpadDown = SDL_GAMEPAD_BUTTON_DPAD_DOWN,
    DpadLeft = SDL_GAMEPAD_BUTTON_DPAD_LEFT,
    DpadRight = SDL_GAMEPAD_BUTTON_DPAD_RIGHT,

    /// <summary>The analogue triggers count as pressed from half way.</summary>
    LeftTrigger = SDL_GAMEPAD_BUTTON_COUNT,
    RightTrigger,
}

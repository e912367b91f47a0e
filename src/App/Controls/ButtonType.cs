namespace Mirevo.Controls;

/// <summary>Buttons of the controllers and the mouse. Authored content stores their numbers.</summary>
public enum ButtonType
{
    Trigger,
    Grip,

    /// <summary>A press on the thumbstick.</summary>
    Joypad,

    /// <summary>The menu button.</summary>
    Back,
    One,
    Two,
    MouseLeft,
    MouseRight,
    MouseMiddle,
}

public enum HandType
{
    Left,
    Right,
    Dominant,
    NonDominant,
    Mouse,
}

public enum HapticType
{
    Touch,
    Confirm,
    Alert,
}

public enum ControllerType
{
    None,
    WVR_FocusThree,
    WVR_FocusPlus,
    OVR_Oculus,
    Pico_Neo2,
    Pico_Neo3,
    Pico_4,
}

namespace Mirevo.Core.Settings;

/// <summary>What the application runs on, as the backend and the reports name it.</summary>
public enum Platforms
{
    UNDEFINED = -1,
    QUEST,
    FOCUS,
    RIFT,
    IOS,
    ANDROID,
    WINDOWS,
    PICO,
    STREAMING,
    MACOS,
    OPENXR,
    WEBGL,
}

/// <summary>Who uses the device: one person, or several who sign in for a time (1) or each time (2).</summary>
public enum UsageMode
{
    Personal,
    Shared1,
    Shared2,
}

public enum OperationModes
{
    Normal,

    /// <summary>Shows one preselected unit.</summary>
    Kiosk,
}

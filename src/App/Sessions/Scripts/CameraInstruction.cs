namespace Mirevo.Sessions.Scripts;

/// <summary>Shows the scene from another place while a line is spoken.</summary>
public sealed record CameraInstruction : ITimed
{
    /// <inheritdoc/>
    public float TimeCode { get; init; }

    /// <summary>May hold placeholders of the session's state.</summary>
    public string CameraDirectionID { get; init; } = "";

    public CameraTransitionType Transition { get; init; }

    public bool IsAssigned() => CameraDirectionID.Length > 0;
}

public enum CameraTransitionType
{
    None = 0,
    Fade = 2,
    Lerp = 3,
}

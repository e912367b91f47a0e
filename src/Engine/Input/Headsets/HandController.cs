namespace Mirevo.Engine.Input.Headsets;

public enum HandButton
{
    Trigger,
    Grip,

    /// <summary>A press on the thumbstick.</summary>
    Stick,
    Menu,
    Primary,
    Secondary,
}

/// <summary>What one hand holds.</summary>
public abstract class HandController : ButtonDevice<HandButton>
{
    public Pose Pose { get; protected set; } = Pose.Origin;

    /// <summary>How far the trigger is pulled, 0 to 1.</summary>
    public float Trigger { get; protected set; }

    public float Grip { get; protected set; }

    /// <summary>-1 to 1, x right and y up.</summary>
    public Vector2 Stick { get; protected set; }

    /// <param name="amplitude">0 to 1.</param>
    public abstract void Vibrate(float amplitude, float seconds);
}

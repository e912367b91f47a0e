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
    /// <summary>Where the index finger of the right hand ends, from what it holds; the left one's is on the other side.</summary>
    public static Vector3 Fingertip { get; } = new(0.028f, 0.04f, 0.125f);

    public Pose Pose { get; protected set; } = Pose.Origin;

    /// <summary>How far the trigger is pulled, 0 to 1.</summary>
    public float Trigger { get; protected set; }

    public float Grip { get; protected set; }

    /// <summary>-1 to 1, x right and y up.</summary>
    public Vector2 Stick { get; protected set; }

    /// <param name="amplitude">0 to 1.</param>
    public abstract void Vibrate(float amplitude, float seconds);
}

namespace Mirevo.Engine.Input.Headsets;

/// <summary>A headset that code moves, to show something or to try it.</summary>
public sealed class PosedHeadset : IHeadset
{
    public string Model { get; init; } = "Posed headset";

    public bool IsWorn { get; set; } = true;

    public Pose Head { get; set; } = Pose.Origin;

    public PosedHand Left { get; } = new();

    public PosedHand Right { get; } = new();

    HandController IHeadset.LeftHand => Left;

    HandController IHeadset.RightHand => Right;

    public void MakeFrame(InputState input, float seconds)
    {
        Left.MakeFrame();
        Right.MakeFrame();
    }
}

public sealed class PosedHand : HandController
{
    /// <summary>From here on the trigger counts as pressed, and so does the grip.</summary>
    private const float Pressed = 0.5f;

    public void Place(Vector3 position, Quaternion rotation) => Pose = new Pose(position, rotation);

    /// <param name="trigger">0 to 1.</param>
    /// <param name="grip">0 to 1.</param>
    public void Press(float trigger = 0, float grip = 0) => (Trigger, Grip) = (trigger, grip);

    public override void Vibrate(float amplitude, float seconds)
    {
    }

    internal void MakeFrame()
    {
        BeginFrame();
        Change(HandButton.Trigger, Trigger > Pressed);
        Change(HandButton.Grip, Grip > Pressed);
    }
}

namespace Mirevo.Engine.Input.Headsets;

/// <summary>A display on the learner's head, with a controller in each hand.</summary>
public interface IHeadset
{
    /// <summary>The device's own name for itself.</summary>
    string Model { get; }

    /// <summary>Somebody has it on.</summary>
    bool IsWorn { get; }

    Pose Head { get; }

    HandController LeftHand { get; }

    HandController RightHand { get; }

    /// <summary>Reads poses and buttons for this frame.</summary>
    void MakeFrame(InputState input, float seconds);
}

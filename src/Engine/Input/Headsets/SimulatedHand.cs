using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Input.Headsets;

public readonly record struct Vibration(float Amplitude, float Seconds);

/// <summary>A hand in front of the head that points where the mouse does.</summary>
public sealed class SimulatedHand : HandController
{
    /// <summary>Metres from the head at which hand and mouse point to the same place.</summary>
    private const float AimDistance = 2;

    private readonly Vector3 _fromHead;
    private readonly List<Vibration> _vibrations = [];
    private Vector3 _aim = Vector3.UnitZ;

    internal SimulatedHand(float side) => _fromHead = new Vector3(side * 0.2f, -0.25f, 0.3f);

    /// <summary>Everything the learner would have felt, oldest first.</summary>
    public IReadOnlyList<Vibration> Vibrations => _vibrations;

    public override void Vibrate(float amplitude, float seconds) => _vibrations.Add(new Vibration(amplitude, seconds));

    /// <param name="aim">Where the mouse points, seen from the head; null while the other hand has the mouse.</param>
    internal void MakeFrame(InputState input, Pose head, Vector3? aim)
    {
        BeginFrame();
        _aim = aim ?? _aim;
        var position = head.Position + Vector3.Transform(_fromHead, head.Rotation);
        var target = head.Position + Vector3.Transform(_aim, head.Rotation) * AimDistance;
        Pose = new Pose(position, Angles.Look(target - position, Vector3.UnitY));
        ReadButtons(input.Keyboard, input.Mouse, hasMouse: aim is not null, hasKeys: !input.Text.IsActive);
    }

    private void ReadButtons(Keyboard keyboard, Mouse mouse, bool hasMouse, bool hasKeys)
    {
        int Down(Key key) => hasMouse && hasKeys && keyboard.IsHeld(key) ? 1 : 0;
        Change(HandButton.Trigger, hasMouse && mouse.IsHeld(MouseButton.Left));
        Change(HandButton.Grip, hasMouse && mouse.IsHeld(MouseButton.Middle));
        Change(HandButton.Primary, Down(Key.Digit1) > 0);
        Change(HandButton.Secondary, Down(Key.Digit2) > 0);
        Change(HandButton.Stick, Down(Key.Digit3) > 0);
        Change(HandButton.Menu, Down(Key.Digit4) > 0);
        Trigger = IsHeld(HandButton.Trigger) ? 1 : 0;
        Grip = IsHeld(HandButton.Grip) ? 1 : 0;
        Stick = new Vector2(
            Down(Key.RightArrow) - Down(Key.LeftArrow),
            Down(Key.UpArrow) - Down(Key.DownArrow));
    }
}

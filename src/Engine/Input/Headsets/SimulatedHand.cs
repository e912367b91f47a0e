using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Input.Headsets;

public readonly record struct Vibration(float Amplitude, float Seconds);

/// <summary>A hand in front of the head that points where the mouse does.</summary>
public sealed class SimulatedHand : HandController
{
    /// <summary>Metres from the head at which hand and mouse point to the same place.</summary>
    private const float AimDistance = 2;

    private const float MetresPerNotch = 0.05f;
    private const float FullReach = 2;

    /// <summary>Metres of a reach over which the hand leaves its rest, and from the head to where a reach begins.</summary>
    private const float Rise = 0.2f;
    private const float Nearest = 0.1f;

    private readonly Vector3 _fromHead;

    /// <summary>How far the fingertip is beside the line along which the hand points.</summary>
    private readonly Vector3 _tip;
    private readonly List<Vibration> _vibrations = [];
    private Vector3 _aim = Vector3.UnitZ;
    private float _reach;

    internal SimulatedHand(float side)
    {
        _fromHead = new Vector3(side * 0.22f, -0.35f, 0.2f); // Short of panels.
        _tip = new Vector3(side * Fingertip.X, Fingertip.Y, 0);
    }

    /// <summary>Everything the learner would have felt, oldest first.</summary>
    public IReadOnlyList<Vibration> Vibrations => _vibrations;

    public override void Vibrate(float amplitude, float seconds) => _vibrations.Add(new Vibration(amplitude, seconds));

    /// <param name="isPlayed">Mouse and keys act for this hand now.</param>
    /// <param name="aim">Where the mouse points, seen from the head.</param>
    internal void MakeFrame(InputState input, Pose head, bool isPlayed, Vector3 aim)
    {
        BeginFrame();
        if (isPlayed && input.Mouse.IsInside)
            _aim = aim;
        if (isPlayed)
            _reach = Math.Clamp(_reach + input.Mouse.Wheel.Y * MetresPerNotch, 0, FullReach);
        Place(head);
        ReadButtons(input, isPlayed);
    }

    /// <summary>At rest it leaves the view free; stretched out its finger is where the mouse points, to touch what is there.</summary>
    private void Place(Pose head)
    {
        float rest = Math.Max(0, 1 - _reach / Rise);
        var place = Vector3.Lerp(_aim * (Nearest + _reach), _fromHead, rest);
        var position = head.Position + Vector3.Transform(place, head.Rotation);
        var target = head.Position + Vector3.Transform(_aim, head.Rotation) * (AimDistance + _reach);
        var rotation = Angles.Look(target - position, Vector3.UnitY);
        Pose = new Pose(position - (Vector3.Transform(_tip, rotation) * (1 - rest)), rotation);
    }

    private void ReadButtons(InputState input, bool isPlayed)
    {
        int Down(Key key) => isPlayed && !input.Text.IsActive && input.Keyboard.IsHeld(key) ? 1 : 0;
        Change(HandButton.Trigger, isPlayed && input.Mouse.IsHeld(MouseButton.Left));
        Change(HandButton.Grip, isPlayed && input.Mouse.IsHeld(MouseButton.Middle));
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

using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Input.Headsets;

/// <summary>
/// A headset played with keyboard and mouse. W, A, S, D, Q and E move the head, and the right mouse button turns it.
/// The right hand points where the mouse does, or the left one while Shift is held. The wheel stretches the arm; the
/// left button is the trigger, the middle one the grip, the arrows are the thumbstick, and 1 to 4 are primary,
/// secondary, stick press and menu. Home takes the headset off and puts it on.
/// </summary>
public sealed class SimulatedHeadset : IHeadset
{
    /// <summary>Degrees from the lower to the upper edge: enough to see one's own hands on a table.</summary>
    public const float FieldOfView = 75;

    private const float MetresPerSecond = 1;
    private const float DegreesPerUnit = 0.2f;

    /// <summary>Half the height of the view one metre ahead.</summary>
    private static readonly float _halfHeight = MathF.Tan(FieldOfView / 2 * Angles.ToRadians);

    private readonly SimulatedHand _left = new(side: -1);
    private readonly SimulatedHand _right = new(side: 1);
    private Vector2 _turned;

    public string Model { get; init; } = "Simulated headset";

    public bool IsWorn { get; set; } = true;

    public Pose Head { get; private set; } = Pose.Origin;

    public HandController LeftHand => _left;

    public HandController RightHand => _right;

    public void MakeFrame(InputState input, float seconds)
    {
        var keyboard = input.Keyboard;
        if (keyboard.WasPressed(Key.Home) && !input.Text.IsActive)
            IsWorn = !IsWorn;
        MoveHead(input, seconds);
        var aim = AimOf(input.Mouse.Position / input.ViewSize, input.ViewSize.X / input.ViewSize.Y);
        bool usesLeft = keyboard.IsHeld(Key.LeftShift) || keyboard.IsHeld(Key.RightShift);
        _left.MakeFrame(input, Head, usesLeft, aim);
        _right.MakeFrame(input, Head, !usesLeft, aim);
    }

    private static Vector3 AimOf(Vector2 inView, float aspect) => Vector3.Normalize(new Vector3(
        (inView.X * 2 - 1) * _halfHeight * aspect, (1 - inView.Y * 2) * _halfHeight, 1));

    private void MoveHead(InputState input, float seconds)
    {
        if (input.Mouse.IsHeld(MouseButton.Right))
            _turned += new Vector2(input.Mouse.Delta.Y, input.Mouse.Delta.X) * DegreesPerUnit;
        _turned.X = Math.Clamp(_turned.X, -80, 80);
        var way = input.Text.IsActive ? Vector3.Zero : WayOf(input.Keyboard) * MetresPerSecond * seconds;
        var position = Head.Position + Vector3.Transform(way, Angles.FromEuler(0, _turned.Y, 0));
        Head = new Pose(position, Angles.FromEuler(_turned.X, _turned.Y, 0));
    }

    private static Vector3 WayOf(Keyboard keyboard)
    {
        float Axis(Key less, Key more) => (keyboard.IsHeld(more) ? 1 : 0) - (keyboard.IsHeld(less) ? 1 : 0);
        return new Vector3(Axis(Key.A, Key.D), Axis(Key.Q, Key.E), Axis(Key.S, Key.W));
    }
}

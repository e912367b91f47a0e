/*
 * Sends SDL events for fingers, sticks, mouse and keys through InputFixture and checks what the
 * touchscreen, the gamepad and the simulated headset make of them. Events only wait until a frame
 * runs, so each test sends them first, runs a frame and then reads the state. The headset tests
 * begin with Simulate, which puts a SimulatedHeadset into the input state.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using SDL;
using static SDL.SDL_EventType;

namespace Mirevo.Engine.Tests.Input;

public sealed class DeviceTests : IDisposable
{
    private readonly InputFixture _input = new();

    public void Dispose() => _input.Dispose();

    [Fact]
    public void AShortTapOfAFingerIsSeen()
    {
        // All three events arrive before the first frame, yet down, up and the next down get a
        // frame each. Places are fractions of the width: 0.5 gives 640 and 0.25 gives 320.
        _input.Touch(SDL_EVENT_FINGER_DOWN, 7, 0.5f, 0.5f);
        _input.Touch(SDL_EVENT_FINGER_UP, 7, 0.5f, 0.5f);
        _input.Touch(SDL_EVENT_FINGER_DOWN, 7, 0.25f, 0.5f);
        Assert.Equal((TouchPhase.Began, 640), FrameOfTouch());
        Assert.Equal((TouchPhase.Ended, 640), FrameOfTouch());
        Assert.Equal((TouchPhase.Began, 320), FrameOfTouch());
        Assert.Equal((TouchPhase.Held, 320), FrameOfTouch());
    }

    [Fact]
    public void AStickNearItsCentreRests()
    {
        // A push of 0.1 must read as exactly zero, not as a small value.
        _input.Turn(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 0.1f);
        // SDL counts down as positive, so -1 is fully up and reads as +Y.
        _input.Turn(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY, -1);
        _input.Frame();
        Assert.Equal(Vector2.Zero, _input.State.Gamepad.LeftStick);
        Assert.Equal(Vector2.UnitY, _input.State.Gamepad.RightStick);
    }

    [Fact]
    public void TheSimulatedHandPointsAtTheMouse()
    {
        var headset = Simulate();
        _input.Move(640, 360);
        _input.Click(down: true, 640, 360);
        _input.Frame();
        Assert.True(headset.RightHand.WasPressed(HandButton.Trigger));
        Assert.False(headset.LeftHand.IsHeld(HandButton.Trigger));
        var hand = headset.RightHand.Pose;
        var target = new Vector3(0, 0, 2); // Straight ahead, where the mouse is.
        var direction = Vector3.Transform(Vector3.UnitZ, hand.Rotation);
        // The dot product of two unit vectors is 1 only if they point the same way.
        Assert.Equal(1, Vector3.Dot(direction, Vector3.Normalize(target - hand.Position)), 0.0001f);
    }

    [Fact]
    public void ShiftPlaysTheLeftHand()
    {
        var headset = Simulate();
        // With Shift held, the key 1 and the arrow go to the left hand, and the right stick stays
        // at rest.
        _input.Press(Key.LeftShift, down: true);
        _input.Press(Key.Digit1, down: true);
        _input.Press(Key.LeftArrow, down: true);
        _input.Frame();
        Assert.True(headset.LeftHand.WasPressed(HandButton.Primary));
        Assert.Equal(new Vector2(-1, 0), headset.LeftHand.Stick);
        Assert.Equal(Vector2.Zero, headset.RightHand.Stick);
    }

    [Fact]
    public void TheWheelStretchesTheArmToWhatTheMousePointsAt()
    {
        var headset = Simulate();
        _input.Move(640, 360);
        _input.Turn(10);
        _input.Frame();
        var hand = headset.RightHand.Pose;
        // Fingertip is an offset in the hand's own space, so it is turned with the hand before the
        // position is added.
        var finger = hand.Position + Vector3.Transform(HandController.Fingertip, hand.Rotation);
        Assert.Equal(0, new Vector2(finger.X, finger.Y).Length(), 0.001f);
        Assert.InRange(finger.Z, 0.6f, 0.8f);
    }

    [Fact]
    public void TypingDoesNotMoveTheHead()
    {
        var headset = Simulate();
        _input.State.Text.Begin();
        _input.Press(Key.W, down: true);
        // Tap runs the frame in which both W and Home must be ignored.
        _input.Tap(Key.Home);
        Assert.Equal(Vector3.Zero, headset.Head.Position);
        Assert.True(headset.IsWorn);
        _input.State.Text.End();
        _input.Frame();
        // W was never released, so the first frame after the typing moves the head.
        Assert.Equal(1 / 60f, headset.Head.Position.Z, 0.0001f);
    }

    private SimulatedHeadset Simulate()
    {
        var headset = new SimulatedHeadset();
        _input.State.Headset = headset;
        return headset;
    }

    private (TouchPhase Phase, float X) FrameOfTouch()
    {
        _input.Frame();
        // Single also demands that a finger is still listed in the frame in which it ends.
        var touch = Assert.Single(_input.State.Touchscreen.Touches);
        return (touch.Phase, touch.Position.X);
    }
}

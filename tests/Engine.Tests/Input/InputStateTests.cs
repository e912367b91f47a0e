/*
 * Checks how InputState spreads received events over frames, so that nothing short is lost and
 * everything keeps its order. A press and its release never share a frame: the release, and what
 * came after it, waits for the next one. Typed text and keys are collected as Strokes for one
 * frame, while text still being composed is kept apart in State.Text.
 */
using Mirevo.Engine.Input;

namespace Mirevo.Engine.Tests.Input;

public sealed class InputStateTests : IDisposable
{
    private readonly InputFixture _input = new();

    public void Dispose() => _input.Dispose();

    [Fact]
    public void APressIsNewForOneFrame()
    {
        _input.Click(down: true);
        // Pressed and released are each true for one frame, while held stays true until the frame
        // that sees the release.
        Assert.Equal((true, true, false), FrameOfButton());
        Assert.Equal((false, true, false), FrameOfButton());
        _input.Click(down: false);
        Assert.Equal((false, false, true), FrameOfButton());
        Assert.Equal((false, false, false), FrameOfButton());
    }

    [Fact]
    public void QuickClicksAreAllSeenWhereTheyHappened()
    {
        _input.Move(10, 10);
        _input.Click(down: true, 10, 10);
        _input.Click(down: false, 10, 10);
        _input.Move(300, 200);
        _input.Click(down: true, 300, 200);
        _input.Press(Key.A, down: true);

        // The first frame stops before the release, so the mouse is still at the first click
        // although it has already moved on. The second frame sees the release, the third the click
        // at (300, 200) together with A.
        Assert.Equal((true, true, false), FrameOfButton());
        Assert.Equal(new Vector2(10, 10), _input.Mouse.Position);
        Assert.Equal((false, false, true), FrameOfButton());
        Assert.False(_input.Keyboard.IsHeld(Key.A)); // Typed after the second click, so it comes after it.
        Assert.Equal((true, true, false), FrameOfButton());
        Assert.Equal(new Vector2(300, 200), _input.Mouse.Position);
        Assert.True(_input.Keyboard.IsHeld(Key.A));
    }

    [Fact]
    public void AKeyTappedBetweenTwoFramesIsNotMissed()
    {
        _input.Press(Key.Tab, down: true);
        _input.Press(Key.Tab, down: false);
        _input.Frame();
        Assert.True(_input.Keyboard.WasPressed(Key.Tab));
        // Held although the key is already up, because the release waits for the next frame.
        Assert.True(_input.Keyboard.IsHeld(Key.Tab));
        _input.Frame();
        Assert.False(_input.Keyboard.IsHeld(Key.Tab));
    }

    [Fact]
    public void TypingKeepsItsOrderWithinAFrame()
    {
        _input.Type("a");
        _input.Press(Key.Backspace, down: true);
        _input.Type("é漢👋");
        _input.Frame();
        // Nothing here has to wait, so one frame takes all three. A stroke of text has Key.None,
        // which tells it from a stroke of a key.
        Assert.Equal(["a", "Backspace", "é漢👋"],
            _input.Keyboard.Strokes.Select(static stroke => stroke.Key == Key.None ? stroke.Text : $"{stroke.Key}"));
        _input.Frame();
        Assert.Empty(_input.Keyboard.Strokes);
    }

    [Fact]
    public void ComposedTextIsEnteredOnce()
    {
        _input.Compose("にほ", caret: 2);
        _input.Frame();
        // Text being composed must not appear as strokes, or it would be entered again once it is
        // final.
        Assert.Equal(("にほ", 2), (_input.State.Text.Composition, _input.State.Text.CompositionCaret));
        Assert.Empty(_input.Keyboard.Strokes);

        _input.Type("日本");
        _input.Frame();
        // The final text ends the composition by itself, with no empty editing event.
        Assert.Equal("", _input.State.Text.Composition);
        Assert.Equal("日本", Assert.Single(_input.Keyboard.Strokes).Text);
    }

    private (bool Pressed, bool Held, bool Released) FrameOfButton()
    {
        // Runs the frame itself, so each call moves the test on by one.
        _input.Frame();
        return (_input.Mouse.WasPressed(MouseButton.Left), _input.Mouse.IsHeld(MouseButton.Left),
            _input.Mouse.WasReleased(MouseButton.Left));
    }
}

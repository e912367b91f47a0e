/*
 * Answers each question about a press by turning the button into one of the headset's and the hand
 * into one of its two controllers, then reading that controller. Nothing is kept between calls, so
 * a headset or controller that is missing at the moment simply gives false, zero or a zero vector.
 * A button without a counterpart does the same.
 */
using Mirevo.Engine.Input.Headsets;

namespace Mirevo.Controls;

/// <summary>The controllers of a headset. The mouse counts for nothing here.</summary>
public sealed class EngineXRInput : MVInput
{
    public override bool Get(ButtonType button, HandType hand) =>
        ButtonOf(button) is { } known && ControllerOf(hand)?.IsHeld(known) == true;

    public override bool GetDown(ButtonType button, HandType hand) =>
        ButtonOf(button) is { } known && ControllerOf(hand)?.WasPressed(known) == true;

    public override bool GetUp(ButtonType button, HandType hand) =>
        ButtonOf(button) is { } known && ControllerOf(hand)?.WasReleased(known) == true;

    /// <summary>
    /// Only these two have a range; a button such as One gives 0 here even while Get reports it as
    /// held.
    /// </summary>
    public override float GetScalar(ButtonType button, HandType hand) => button switch
    {
        ButtonType.Trigger => ControllerOf(hand)?.Trigger ?? 0,
        ButtonType.Grip => ControllerOf(hand)?.Grip ?? 0,
        _ => 0,
    };

    public override Vector2 GetAxis(ButtonType button, HandType hand) =>
        button == ButtonType.Joypad ? ControllerOf(hand)?.Stick ?? Vector2.Zero : Vector2.Zero;

    /// <summary>
    /// The frequency goes unused, as the controller takes just strength and length.
    /// </summary>
    public override void Haptic(float frequency, float amplitude, float duration, HandType hand) =>
        ControllerOf(hand)?.Vibrate(amplitude, duration);

    public override bool UserPresence() => Devices?.Headset?.IsWorn == true;

    /// <summary>
    /// Null for the mouse buttons, which makes the pattern in the callers fail before a controller
    /// is looked up.
    /// </summary>
    private static HandButton? ButtonOf(ButtonType button) => button switch
    {
        ButtonType.Trigger => HandButton.Trigger,
        ButtonType.Grip => HandButton.Grip,
        ButtonType.Joypad => HandButton.Stick,
        ButtonType.Back => HandButton.Menu,
        ButtonType.One => HandButton.Primary,
        ButtonType.Two => HandButton.Secondary,
        _ => null,
    };

    /// <summary>The right hand is the dominant one.</summary>
    private HandController? ControllerOf(HandType hand) =>
        hand is HandType.Left or HandType.NonDominant ? Devices?.Headset?.LeftHand : Devices?.Headset?.RightHand;
}

/*
 * Answers from the left mouse button alone and ignores the hand. Questions that are not overridden
 * here keep the answers of the base class.
 */
using Mirevo.Engine.Input;

namespace Mirevo.Controls;

/// <summary>Mouse and touch screen. A left click is also the trigger of either hand.</summary>
public sealed class NoVR_Input : MVInput
{
    private Mouse? Mouse => Devices?.Mouse;

    public override bool Get(ButtonType button, HandType hand) =>
        button == ButtonType.MouseLeft && Mouse?.IsHeld(MouseButton.Left) == true;

    public override float GetScalar(ButtonType button, HandType hand) => Get(button, hand) ? 1 : 0;

    /// <summary>
    /// An override lasts for a short time, not for one frame, so this can be true in several frames
    /// running.
    /// </summary>
    public override bool GetDown(ButtonType button, HandType hand) =>
        button is ButtonType.MouseLeft or ButtonType.Trigger
        && (OverrideInput || Mouse?.WasPressed(MouseButton.Left) == true);

    public override bool GetUp(ButtonType button, HandType hand) =>
        button == ButtonType.MouseLeft && Mouse?.WasReleased(MouseButton.Left) == true;
}

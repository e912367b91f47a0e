/*
 * Lets a real headset's right hand work the user interface through the same pointer that a mouse
 * would move. Each frame Update looks for a panel along the hand's forward direction, sizes the
 * ray to reach it, turns the hit into a screen position for the pointer, and then passes on the
 * trigger.
 */
using Mirevo.Controls;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;

namespace Mirevo.SceneStaging.Rig;

/// <summary>
/// On the right hand: a thin ray to the panel that it points at, where the trigger presses. The simulated headset has the
/// mouse for that.
/// </summary>
internal sealed class HandPointer : Component
{
    private const float Thickness = 0.002f;

    private SceneObject _ray = null!;

    protected override void OnCreate()
    {
        _ray = new SceneObject("Ray", Object);
        var look = new Material(Shader.Unlit) { Colour = Palette.Accent.ToVector() };
        _ray.Add(new MeshRenderer { Mesh = MeshShapes.Box(), Materials = [look], CastsShadow = false });
        _ray.ActiveSelf = false;
    }

    protected override void Update()
    {
        var panels = UserInterface.Of(World);
        panels.IsUsedByHand = AppSettings.Features.VR && World.Services.Find<InputState>()?.Headset is not (null or SimulatedHeadset);
        if (!panels.IsUsedByHand)
            return;
        float? distance = panels.FindPanel(Transform.Position, Transform.Forward);
        Show(distance ?? 0);
        // A hit behind the camera has no usable screen position, hence the test of Z.
        if (distance is { } metres && Camera.Main?.ToScreen(Transform.Position + (Transform.Forward * metres)) is { Z: > 0 } place)
            panels.Pointer.MoveTo(new Vector2(place.X, place.Y));
        else
            panels.Pointer.Leave();
        // Comes after the move, so that a press lands where the hand points in this frame.
        if (MVInput.Current?.GetDown(ButtonType.Trigger, HandType.Right) == true)
            panels.Pointer.Press();
        if (MVInput.Current?.GetUp(ButtonType.Trigger, HandType.Right) == true)
            panels.Pointer.Release();
    }

    /// <summary>
    /// Update no longer runs to clear the flag, so it is done here.
    /// </summary>
    protected override void OnDisable() => UserInterface.Of(World).IsUsedByHand = false;

    private void Show(float length)
    {
        _ray.ActiveSelf = length > 0;
        // The box grows both ways from its centre: for 2 metres it sits at 1 and reaches from the
        // hand to the panel.
        _ray.Transform.LocalPosition = new Vector3(0, 0, length / 2);
        _ray.Transform.LocalScale = new Vector3(Thickness, Thickness, length);
    }
}

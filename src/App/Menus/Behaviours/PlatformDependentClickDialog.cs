namespace Mirevo.Menus.Behaviours;

/// <summary>Explains how to click with the controller that our headsets come with.</summary>
public sealed class PlatformDependentClickDialog : Component
{
    /// <summary>What holds the pictures.</summary>
    public required SceneObject Images { get; init; }

    public SceneObject? ViveControllerImage { get; init; }

    public SceneObject? OculusControllerImage { get; init; }

    public SceneObject? PicoControllerImage { get; init; }

    public SceneObject? Button { get; init; }

    protected override void OnStart()
    {
        foreach (var item in new[] { ViveControllerImage, OculusControllerImage, PicoControllerImage, Button })
            item?.ActiveSelf = false;
        Images.ActiveSelf = false; // What is on it begins anew.
        Images.ActiveSelf = true;
        PicoControllerImage?.ActiveSelf = true;
    }
}

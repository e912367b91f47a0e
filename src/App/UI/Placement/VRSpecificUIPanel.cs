using Mirevo.Controls;

namespace Mirevo.UI.Placement;

/// <summary>Shows what belongs to the controller that the learner holds.</summary>
public sealed class VRSpecificUIPanel : Component
{
    public required IReadOnlyList<(ControllerType ControllerType, SceneObject ControllerObject)> VRUIList { get; init; }

    protected override void OnCreate()
    {
        if (!AppSettings.Features.VR)
            return;
        foreach (var (type, item) in VRUIList)
            item.ActiveSelf = type == MVInput.Current?.GetControllerType();
    }
}

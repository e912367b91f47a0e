using Mirevo.SceneStaging.Rig;
using Mirevo.UI.Placement;

namespace Mirevo.Menus.Behaviours;

/// <summary>Turns its readable side to the learner's eyes, wherever they go.</summary>
public sealed class BillboardTransform : Component
{
    protected override void Update()
    {
        if (PlayerRigManager.Instance?.ActiveRig is { } rig)
            PositionHelper.UIBillboard(Transform, rig.EyeTransform);
    }
}

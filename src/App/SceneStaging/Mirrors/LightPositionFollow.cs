using Mirevo.SceneStaging.Rig;

namespace Mirevo.SceneStaging.Mirrors;

/// <summary>Turns a light with the learner whenever they are moved.</summary>
public sealed class LightPositionFollow : Component
{
    private PlayerRig? _rig;

    /// <summary>Degrees beside their view.</summary>
    public float Offset { get; init; } = 20;

    public void Reposition()
    {
        if (_rig is not null)
            Transform.EulerAngles = new Vector3(Transform.EulerAngles.X, _rig.CameraTransform.EulerAngles.Y + Offset, 0);
    }

    protected override void OnStart()
    {
        _rig = PlayerRigManager.Instance?.ActiveRig;
        _rig?.OnTransport += Reposition;
    }

    protected override void OnDestroy() => _rig?.OnTransport -= Reposition;
}

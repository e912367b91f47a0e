using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Swap;

/// <summary>Closes a ball of light around the learner's eyes while their place changes.</summary>
public sealed class MirevoingCameraFX : Component
{
    private const float Seconds = 1.5f;
    private const float Radius = 0.3f;

    private MeshRenderer _light = null!;

    /// <summary>0 shows the world, 1 nothing of it.</summary>
    public float Amount { get; private set; }

    public void CameraMirevoTransition(float cameraAmountEndValue) =>
        Tween.Float(Amount, cameraAmountEndValue, Seconds, Close).For(this);

    protected override void OnCreate()
    {
        _light = Veil.AddTo(Object, Radius);
        Close(0);
    }

    private void Close(float amount)
    {
        Amount = amount;
        Veil.Close(_light, amount);
    }
}

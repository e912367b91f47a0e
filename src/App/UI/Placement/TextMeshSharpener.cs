using Mirevo.Engine.Drawing;

namespace Mirevo.UI.Placement;

/// <summary>Paints a panel in the room with as many pixels as it has on the learner's screen.</summary>
public sealed class TextMeshSharpener : Component
{
    private const float Most = 4;

    protected override void OnStart()
    {
        if (Object.FindInParents<Canvas>() is not { IsInRoom: true } canvas || Camera.Main is not { } camera)
            return;
        var place = canvas.Transform.Position;
        float metresHigh = 2 * Vector3.Distance(camera.Transform.Position, place) * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        canvas.Density = Math.Clamp(canvas.Transform.Scale.Y * camera.PixelSize.Height / metresHigh, 1, Most);
    }
}

using Mirevo.UI.Placement;

namespace Mirevo.Dialogs.Captions;

/// <content>
/// With a headset captions stand beside whoever speaks. While they cannot be read there, or nobody speaks, they stay in front
/// of the learner, below the faces there.
/// </content>
public sealed partial class CaptionsTarget
{
    /// <summary>Metres from the speaker towards the learner.</summary>
    private const float UI_DISTANCE = 0.5f;

    /// <summary>Share of the remaining way in each frame.</summary>
    private const float FOLLOW_SPEED = 0.1f;

    /// <summary>Of a reference pixel, for a caption at one metre.</summary>
    private const float Metres = 0.0016f;

    /// <summary>How far below the middle of the view they stay, for each metre ahead.</summary>
    private const float BelowFaces = 0.42f;

    private static readonly Vector3 _captionOffset = Vector3.UnitY;

    private Vector3 _snapPosition;
    private float _distance;
    private bool _isGeneric;

    /// <summary>A point straight ahead of the learner, as far away as the last caption.</summary>
    public Vector3 GetGeneralCaptionTargetPosition() =>
        Rig is { } rig ? rig.CameraTransform.Position + rig.CameraTransform.Forward * _distance : Vector3.Zero;

    protected override void LateUpdate()
    {
        if (!_beingUsed)
            return;
        if (!AppSettings.Features.VR)
            PlaceOnScreen(); // The learner may have changed the size.
        if (!AppSettings.Features.VR || Rig is null)
            return;
        var target = !_isGeneric && IsSeen(_snapPosition)
            ? _snapPosition
            : GetGeneralCaptionTargetPosition() - (Rig.CameraTransform.Up * BelowFaces * _distance);
        Transform.Position = Vector3.Lerp(Transform.Position, target, _isGeneric ? 1 : FOLLOW_SPEED);
        Face();
    }

    /// <summary>A caption there can be read from end to end.</summary>
    private bool IsSeen(Vector3 middle)
    {
        if (Rig?.Camera is not { } camera)
            return false;
        var way = middle - Rig.EyeTransform.Position;
        var aside = Vector3.Normalize(new Vector3(way.Z, 0, -way.X)) * (_panel.Box.Size.X / 2 * ScaleAt(way.Length()));
        return IsInView(middle - aside) && IsInView(middle + aside);

        bool IsInView(Vector3 point)
        {
            var place = camera.ToScreen(point);
            var (width, height) = camera.PixelSize;
            return place.Z > 0 && place.X >= 0 && place.X < width && place.Y >= 0 && place.Y < height;
        }
    }

    /// <summary>So it looks about the same from everywhere.</summary>
    private static float ScaleAt(float distance) => Metres * MathF.Sqrt(distance);

    private void StandInRoom(Canvas canvas)
    {
        canvas.IsInRoom = canvas.IsOnTop = true; // A speaker may be behind something.
        canvas.Sized(Metrics.ScreenWidth, Metrics.ScreenHeight);
        _panel.Pin(Anchor.Centre);
    }

    private void Place(Vector3 speaker, bool isGeneric)
    {
        if (!AppSettings.Features.VR)
        {
            PlaceOnScreen();
            return;
        }
        if (Rig is not { } rig)
            return;
        _isGeneric = isGeneric;
        var way = (rig.EyeTransform.Position - speaker) with { Y = 0 };
        var towards = way.Length() > 1e-5f ? Vector3.Normalize(way) : Vector3.Zero;
        _snapPosition = speaker + towards * UI_DISTANCE + _captionOffset;
        if (IsSeen(_snapPosition))
            Transform.Position = _snapPosition;
        Face();
    }

    private void Face()
    {
        var eyes = Rig!.EyeTransform;
        _distance = Vector3.Distance(eyes.Position, _snapPosition);
        Transform.LocalScale = new Vector3(ScaleAt(_distance));
        PositionHelper.UIBillboard(Transform, eyes);
    }
}

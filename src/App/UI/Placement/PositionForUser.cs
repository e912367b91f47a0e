using Mirevo.Engine.Drawing;

namespace Mirevo.UI.Placement;

/// <summary>
/// Keeps an interface where the learner can read it. On a canvas of its own it stands in the room before them if they wear
/// a headset, and otherwise covers the screen; a panel on a canvas keeps to an edge, a corner or the middle.
/// </summary>
public sealed class PositionForUser : BoxComponent
{
    /// <summary>The tag of the learner's place in the room, somewhere above the camera.</summary>
    public const string LearnerTag = "Learner";

    private const float MetresPerPixel = 0.0007f;

    /// <summary>Share of the remaining way that a lagging panel moves each time.</summary>
    private const float FollowLagAmount = 0.1f;

    /// <summary>What the place in the room is measured from.</summary>
    public enum Pivots
    {
        EyeTransform,

        /// <summary>The seat, at the height of the eyes.</summary>
        RigEyeLevel,
        RigTransform,
    }

    /// <summary>Authored content stores the numbers.</summary>
    public enum CSPivot
    {
        Center,
        Bottom,
        Left,
        Right,
        Top,
        TopLeft,

        /// <summary>In the room, with or without a headset.</summary>
        WorldSpace,
        TopRight,
        BottomLeft,
        BottomRight,
    }

    public Pivots Pivot { get; set; } = Pivots.RigEyeLevel;

    /// <summary>Metres.</summary>
    public Vector3 OffsetFromPivot { get; set; } = new(0, -0.2f, 0.55f);

    public bool LookAtUser { get; set; } = true;

    /// <summary>In the room it moves along with the learner.</summary>
    public bool FollowUser { get; set; }

    public bool FollowLag { get; set; }

    /// <summary>The part of the canvas that a panel on it keeps to, within the usual margins.</summary>
    public CSPivot ScreenPivot { get; set; }

    private bool StandsInRoom => AppSettings.Features.VR || ScreenPivot == CSPivot.WorldSpace;

    public void SetPosition()
    {
        if (!IsRunning)
            return;
        if (Box.Parent is not null)
            PlaceOnCanvas(AnchorOf(ScreenPivot));
        else if (StandsInRoom && Camera.Main is { } camera)
            PlaceInRoom(camera.Object);
    }

    /// <summary>Moves a panel to another part of the screen; with a headset it stays.</summary>
    public void SetPosition(CSPivot pivot)
    {
        if (AppSettings.Features.VR)
            return;
        ScreenPivot = pivot;
        SetPosition();
    }

    protected override void OnEnable() => SetPosition();

    protected override void LateUpdate()
    {
        if (FollowUser && StandsInRoom)
            SetPosition();
    }

    private static Anchor AnchorOf(CSPivot pivot) => pivot switch
    {
        CSPivot.Bottom => Anchor.Bottom,
        CSPivot.Left => Anchor.Left,
        CSPivot.Right => Anchor.Right,
        CSPivot.Top => Anchor.Top,
        CSPivot.TopLeft => Anchor.TopLeft,
        CSPivot.TopRight => Anchor.TopRight,
        CSPivot.BottomLeft => Anchor.BottomLeft,
        CSPivot.BottomRight => Anchor.BottomRight,
        _ => Anchor.Centre,
    };

    private void PlaceOnCanvas(Anchor anchor) => this.Pin(
        anchor,
        anchor is Anchor.Centre or Anchor.Top or Anchor.Bottom ? 0 : Metrics.MarginX,
        anchor is Anchor.Centre or Anchor.Left or Anchor.Right ? 0 : Metrics.MarginY);

    private void PlaceInRoom(SceneObject eyes)
    {
        var canvas = Object.GetOrAdd<Canvas>();
        if (!canvas.IsInRoom)
        {
            canvas.IsInRoom = true;
            this.Sized(Metrics.ScreenWidth, Metrics.ScreenHeight);
            Transform.LocalScale = new Vector3(MetresPerPixel);
        }
        var (point, rotation) = FindPivot(eyes);
        float share = FollowLag ? FollowLagAmount : 1;
        var target = point + Vector3.Transform(OffsetFromPivot, rotation);
        Transform.Place(
            Vector3.Lerp(Transform.Position, target, share), Quaternion.Slerp(Transform.Rotation, rotation, share));
        if (LookAtUser)
            PositionHelper.UIBillboard(Transform, point);
    }

    private (Vector3 Point, Quaternion Rotation) FindPivot(SceneObject eyes)
    {
        var head = eyes.Transform;
        var place = eyes;
        while (place.Tag != LearnerTag && place.Parent is { } parent)
            place = parent;
        var seat = place.Tag == LearnerTag ? place.Transform : eyes.Parent?.Transform ?? head;
        return Pivot switch
        {
            Pivots.EyeTransform => (head.Position, head.Rotation),
            Pivots.RigTransform => (seat.Position, seat.Rotation),
            _ => (seat.Position with { Y = head.Position.Y }, seat.Rotation),
        };
    }
}

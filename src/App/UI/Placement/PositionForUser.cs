using Mirevo.Controls;
using Mirevo.Engine.Drawing;

namespace Mirevo.UI.Placement;

/// <summary>The learner sits elsewhere from now on, or their view was centred again.</summary>
public sealed record LearnerPlacedEvent : EventBase;

/// <summary>
/// Keeps an interface where the learner can read it. On a canvas of its own it stands in the room before them if they wear
/// a headset, and otherwise covers the screen; a panel on a canvas keeps to an edge, a corner or the middle.
/// </summary>
public sealed class PositionForUser : BoxComponent
{
    /// <summary>The tag of the learner's place in the room, somewhere above the camera.</summary>
    public const string LearnerTag = "Learner";

    private const float MetresPerPixel = 0.0007f;

    /// <summary>Of the width of a bent panel.</summary>
    private const float PixelsPerDegree = 10;

    /// <summary>Share of the remaining way that a lagging panel moves each time.</summary>
    private const float FollowLagAmount = 0.1f;

    /// <summary>Degrees from the middle of a panel within which somebody reads it, and from which on they look elsewhere.</summary>
    private const float ReadingAngle = 20;
    private const float LostAngle = 40;

    /// <summary>Share of the remaining turn, a second.</summary>
    private const float TurnSpeed = 6;

    /// <summary>Degrees to the right of the seat's front.</summary>
    private float _turn;
    private bool _isTurning;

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

    /// <summary>In the room the panel is bent around the learner.</summary>
    public bool AddCurvedUI { get; set; } = true;

    /// <summary>In the room it opens where the learner looks, not before their seat, and comes after them when they look away.</summary>
    public bool FindsGaze { get; set; }

    /// <summary>The part of the canvas that a panel on it keeps to, within the usual margins.</summary>
    public CSPivot ScreenPivot { get; set; }

    /// <summary>The learner looks elsewhere, wherever somebody has put it.</summary>
    public bool IsOutOfSight => StandsInRoom && Camera.Main is { Object: var eyes }
        && MathF.Abs(Angles.Difference(HeadingOf(eyes, Transform.Position - eyes.Transform.Position), GazeOf(eyes))) > LostAngle;

    private bool StandsInRoom => AppSettings.Features.VR || ScreenPivot == CSPivot.WorldSpace;

    public void SetPosition()
    {
        if (!IsRunning)
            return;
        if (Box.Parent is not null)
            PlaceOnCanvas(AnchorOf(ScreenPivot));
        else if (StandsInRoom && Camera.Main is { } camera)
        {
            Turn(camera.Object);
            PlaceInRoom(camera.Object);
        }
    }

    /// <summary>Moves a panel to another part of the screen; with a headset it stays.</summary>
    public void SetPosition(CSPivot pivot)
    {
        if (AppSettings.Features.VR)
            return;
        ScreenPivot = pivot;
        SetPosition();
    }

    protected override void OnEnable()
    {
        EventsManager.Subscribe<LearnerPlacedEvent>(Follow);
        SetPosition();
    }

    protected override void OnDisable() => EventsManager.Unsubscribe<LearnerPlacedEvent>(Follow);

    protected override void LateUpdate()
    {
        if (!StandsInRoom || Box.Parent is not null || Camera.Main is not { } camera)
            return;
        if (FindsGaze)
            TurnAfter(camera.Object);
        if (FollowUser || _isTurning)
            PlaceInRoom(camera.Object);
    }

    private void Follow(LearnerPlacedEvent placed) => SetPosition();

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
            Object.GetOrAdd<Mask>().Radius = Radius.Panel; // Pages end here, as they do at the edges of a screen.
            Transform.LocalScale = new Vector3(MetresPerPixel);
        }
        canvas.Bend = AddCurvedUI ? MathF.Round(Box.Size.X / PixelsPerDegree) : 0;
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
        var (head, seat) = (eyes.Transform, SeatOf(eyes));
        return Pivot switch
        {
            Pivots.EyeTransform => (head.Position, head.Rotation),
            Pivots.RigTransform => (seat.Position, seat.Rotation),
            _ => (seat.Position with { Y = head.Position.Y }, seat.Rotation * Angles.FromEuler(0, _turn, 0)),
        };
    }

    private static Transform SeatOf(SceneObject eyes)
    {
        var place = eyes;
        while (place.Tag != LearnerTag && place.Parent is { } parent)
            place = parent;
        return place.Tag == LearnerTag ? place.Transform : eyes.Parent?.Transform ?? eyes.Transform;
    }

    /// <summary>To where the learner looks, unless they already look there; and the usual place is as good as one beside it.</summary>
    private void Turn(SceneObject eyes)
    {
        float gaze = GazeOf(eyes);
        if (FindsGaze && MathF.Abs(Angles.Difference(_turn, gaze)) > ReadingAngle)
            (_turn, _isTurning) = (MathF.Abs(gaze) > ReadingAngle ? gaze : 0, false);
    }

    private void TurnAfter(SceneObject eyes)
    {
        float away = Angles.Difference(_turn, GazeOf(eyes));
        _isTurning = MathF.Abs(away) > (_isTurning ? 1 : LostAngle);
        if (!_isTurning)
            return;
        _turn += away * Math.Min(1, World.Clock.UnscaledDelta * TurnSpeed);
        UIInput.StartCoolDown(); // Nobody presses what sweeps over their hands.
    }

    /// <summary>Who looks at the floor or the ceiling looks nowhere else.</summary>
    private float GazeOf(SceneObject eyes) =>
        MathF.Abs(eyes.Transform.Forward.Y) > 0.9f ? _turn : HeadingOf(eyes, eyes.Transform.Forward);

    /// <summary>Degrees to the right of the seat's front.</summary>
    private static float HeadingOf(SceneObject eyes, Vector3 way)
    {
        way = Vector3.Transform(way, Quaternion.Conjugate(SeatOf(eyes).Rotation));
        return MathF.Atan2(way.X, way.Z) * Angles.ToDegrees;
    }
}

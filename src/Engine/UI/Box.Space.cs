using Mirevo.Engine.UI.Painting;
using SkiaSharp;

namespace Mirevo.Engine.UI;

// Where points of a box are on its canvas and screen. All count from upper left corners, y down.
public sealed partial class Box
{
    /// <summary>Nothing in a row or column reaches further out of it.</summary>
    private const float FarAway = 40;

    /// <summary>The box itself.</summary>
    internal SKRect Area => SKRect.Create(_size.X, _size.Y);

    internal Vector2 PivotFromCorner => PivotIn(_size) * new Vector2(1, -1);

    internal Matrix3x2 ToCanvas => Parent is { } parent ? ToParent * parent.ToCanvas : Matrix3x2.Identity;

    /// <summary>Position, rotation and scale of the transform are in it.</summary>
    internal Matrix3x2 ToParent
    {
        get
        {
            var pivot = PivotFromCorner;
            var outer = Parent?.PivotFromCorner ?? Vector2.Zero;
            var (at, scale, turn) = (Transform.LocalPosition, Transform.LocalScale, Transform.LocalRotation);
            // Only turns around z show on a flat canvas.
            float angle = -2 * MathF.Atan2(turn.Z, turn.W);
            return Matrix3x2.CreateTranslation(-pivot)
                * Matrix3x2.CreateScale(scale.X, scale.Y)
                * Matrix3x2.CreateRotation(angle)
                * Matrix3x2.CreateTranslation(outer.X + at.X, outer.Y - at.Y);
        }
    }

    private bool IsLaidOut => !_isFree && Parent?.Layout is not null;

    /// <summary>A point of the canvas, in this box.</summary>
    public Vector2 FromCanvas(Vector2 point)
    {
        LayOutNow();
        return Matrix3x2.Invert(ToCanvas, out var inverse) ? Vector2.Transform(point, inverse) : new Vector2(float.NaN);
    }

    /// <summary>A pixel of the screen, in this box; null where a canvas in the room is out of sight.</summary>
    public Vector2? FromScreen(Vector2 pixel) =>
        Canvas is { } canvas && UserInterface.Of(World).PointOn(canvas, pixel) is { } point ? FromCanvas(point) : null;

    /// <summary>Laid out by its parent so far from one of its own points that nothing below it can be there.</summary>
    internal bool IsFarFrom(Vector2 point) =>
        IsLaidOut && !SKRect.Inflate(Area, FarAway, FarAway).Contains(point.X, point.Y);

    /// <summary>The same for a rectangle elsewhere.</summary>
    /// <param name="matrix">From this box to there.</param>
    internal bool IsFarFrom(in Matrix3x2 matrix, SKRect area) =>
        IsLaidOut && !matrix.Map(SKRect.Inflate(Area, FarAway, FarAway)).IntersectsWith(area);

    /// <summary>The pivot of a box of this size, y up.</summary>
    private Vector2 PivotIn(Vector2 size)
    {
        float x = ParentIsMirrored ? 1 - _pivot.X : _pivot.X;
        return new Vector2(x * size.X, (_pivot.Y - 1) * size.Y);
    }
}

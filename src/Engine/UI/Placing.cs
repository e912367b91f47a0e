using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI;

/// <summary>Short ways to say where and how large something is. Each gives back what it placed.</summary>
public static class Placing
{
    /// <summary>Covers the parent, apart from the inset.</summary>
    public static T Fill<T>(this T item, Edges inset = default) where T : Component
    {
        var box = item.Object.Box();
        (box.AnchorMin, box.AnchorMax, box.Inset) = (Vector2.Zero, Vector2.One, inset);
        return item;
    }

    /// <summary>Covers one edge of the parent from end to end, and reaches inwards as far as its content or size.</summary>
    public static T FillAlong<T>(this T item, Anchor edge, Edges inset = default) where T : Component
    {
        var box = item.Object.Box();
        var point = PointOf(edge);
        bool isUpright = edge is Anchor.Left or Anchor.Right;
        box.AnchorMin = isUpright ? point with { Y = 0 } : point with { X = 0 };
        box.AnchorMax = isUpright ? point with { Y = 1 } : point with { X = 1 };
        (box.Pivot, box.Inset) = (point, inset);
        return item;
    }

    /// <summary>Keeps to an edge, a corner or the middle of the parent.</summary>
    /// <param name="x">Distance inwards; from the middle, to the right.</param>
    /// <param name="y">Distance inwards; from the middle, down.</param>
    public static T Pin<T>(this T item, Anchor anchor, float x = 0, float y = 0) where T : Component
    {
        var box = item.Object.Box();
        var point = PointOf(anchor);
        (box.AnchorMin, box.AnchorMax, box.Pivot) = (point, point, point);
        box.Position = new Vector2(point.X == 1 ? -x : x, point.Y == 0 ? y : -y);
        return item;
    }

    /// <summary>Fixes width, height or both; null is as large as the content.</summary>
    public static T Sized<T>(this T item, float? width = null, float? height = null) where T : Component
    {
        var box = item.Object.Box();
        (box.Width, box.Height) = (width, height);
        return item;
    }

    /// <summary>Takes what its row or column has left over.</summary>
    public static T Grow<T>(this T item, float share = 1) where T : Component
    {
        item.Object.Box().Grow = share;
        return item;
    }

    private static Vector2 PointOf(Anchor anchor) => new(
        anchor switch
        {
            Anchor.Left or Anchor.TopLeft or Anchor.BottomLeft => 0,
            Anchor.Right or Anchor.TopRight or Anchor.BottomRight => 1,
            _ => 0.5f,
        },
        anchor switch
        {
            Anchor.Bottom or Anchor.BottomLeft or Anchor.BottomRight => 0,
            Anchor.Top or Anchor.TopLeft or Anchor.TopRight => 1,
            _ => 0.5f,
        });
}

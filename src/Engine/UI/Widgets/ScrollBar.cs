/*
 * Paints a groove and a thumb for the scroll view among its parents, and turns drags into that
 * view's Offset. It stores no position: the view holds it and marks the bar as changed when Offset
 * is set. The view also handles the keys, asking whether the bar has the focus.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Beside a scroll view: shows which part is in sight, and moves it.</summary>
public sealed class ScrollBar : Control, IPressHandler, IDragHandler
{
    private const float ShortestThumb = 24;

    public override SKColor Ink => State switch
    {
        ControlState.Hover => Palette.TextSoft,
        ControlState.Pressed => Palette.Accent,
        _ => Palette.ControlLine,
    };

    public override float ContentWidth => Metrics.ScrollBar + Space.Tiny;

    private ScrollView View => Object.FindInParents<ScrollView>()!;

    private float ThumbHeight
    {
        get
        {
            float height = Box.Size.Y;
            // The thumb is to the bar as the visible part is to the content: 300 high with 600
            // hidden gives 300 * 300 / 900 = 100.
            return Math.Max(ShortestThumb, height * height / (height + View.Hidden));
        }
    }

    MouseCursor IPressHandler.CursorAt(PointerEvent pointer) => MouseCursor.Arrow;

    /// <summary>
    /// That thumb has 200 to travel for 600 of content, so a drag of 10 scrolls by 30. The minimum
    /// of 1 prevents a division by zero.
    /// </summary>
    public void OnDrag(PointerEvent pointer) =>
        View.Offset += pointer.Delta.Y * View.Hidden / Math.Max(1, Box.Size.Y - ThumbHeight);

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        float left = Box.IsRightToLeft ? 0 : bounds.Right - Metrics.ScrollBar;
        PaintPart(0, bounds.Height, Palette.Inset);
        PaintPart((1 - View.NormalisedPosition) * (bounds.Height - ThumbHeight), ThumbHeight, Ink);

        void PaintPart(float top, float height, SKColor colour)
        {
            using var paint = new SKPaint { Color = colour, IsAntialias = true };
            canvas.DrawRoundRect(
                left, top, Metrics.ScrollBar, height, Metrics.ScrollBar / 2, Metrics.ScrollBar / 2, paint);
        }
    }

    protected override void Act()
    {
        // The press went into dragging.
    }
}

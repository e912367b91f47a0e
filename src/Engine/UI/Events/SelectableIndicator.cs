using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Events;

/// <summary>The ring of the keyboard around what has none of its own, such as a text that is read aloud.</summary>
internal sealed class SelectableIndicator : Graphic, ISelectHandler
{
    private const float Distance = 4;

    private static readonly Surface _shape = new(SKColors.Empty, Radius.Tight);

    private bool _isShown;

    public SelectableIndicator() => LetsPressesThrough = true;

    /// <summary>Not by a press: there is nothing to do with it.</summary>
    public bool CanBeSelected => false;

    public override float Reach => Distance + Surface.FocusReach;

    public void OnSelect(bool byKeyboard) => Change(ref _isShown, byKeyboard);

    public void OnDeselect() => Change(ref _isShown, false);

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        if (_isShown)
            _shape.PaintFocus(canvas, SKRect.Inflate(bounds, Distance, 0)); // Lines of text stand close together.
    }
}

using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>A sign of the icon font.</summary>
public sealed class Icon : Graphic
{
    private string _name = "";
    private SKColor? _colour;

    /// <summary>As in content/fonts/Icons.json; empty for none.</summary>
    public string Name { get => _name; set => Change(ref _name, value); }

    /// <summary>Null takes the colour of the control that it lies on.</summary>
    public SKColor? Colour { get => _colour; set => Change(ref _colour, value); }

    public override float ContentWidth => Metrics.Icon;

    public override float ContentHeight(float width) => width;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        if (Name.Length > 0)
            Icons.Paint(canvas, Name, bounds, Control.InkOn(this, Colour), Box.IsRightToLeft);
    }
}

using Mirevo.Engine.UI.Painting;
using SkiaSharp;

namespace Mirevo.Engine.UI;

/// <summary>Something painted in a box. It is painted again only after it said that it changed.</summary>
public abstract class Graphic : BoxComponent, IContent
{
    public virtual float ContentWidth => 0;

    /// <summary>Set by graphics that fill their box evenly: alone on a sheet they need no painting.</summary>
    public virtual PlainFill? Plain => null;

    /// <summary>A press on this goes to what lies behind it.</summary>
    public bool LetsPressesThrough { get; set; }

    /// <summary>What it shows, for those who have it read aloud; that of a button stands for all pictures on it.</summary>
    public string Description { get; set; } = "";

    /// <summary>How far shadows and rings reach beyond the box.</summary>
    public virtual float Reach => 0;

    /// <summary>Where it was painted last.</summary>
    internal Placement Placement { get; set; }

    public virtual float ContentHeight(float width) => 0;

    /// <summary>Paints in reference pixels. Allocate as little as possible: a caret or meter comes here often.</summary>
    /// <param name="bounds">The box, its upper left corner at 0, 0.</param>
    public abstract void Paint(SKCanvas canvas, SKRect bounds);

    /// <summary>Asks for painting, after a change that leaves the content as large as it was.</summary>
    public void MarkChanged() => Placement.Sheet?.Repaint(Placement.Bounds);

    /// <summary>Asks for painting of a part, such as a caret.</summary>
    public void MarkChanged(SKRect part) => Placement.Sheet?.Repaint(Placement.Matrix.Map(part));

    /// <summary>Sets what shows, and asks for painting if it is different now.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkChanged();
    }

    /// <summary>Asks for layout and painting, after a change that may need more or less room.</summary>
    protected void MarkResized()
    {
        Box.MarkLayout();
        MarkChanged();
    }

    protected override void OnEnable() => Box.MarkLayout();

    protected override void OnDisable() => Box.MarkLayout();
}

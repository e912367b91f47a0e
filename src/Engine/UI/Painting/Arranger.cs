using Mirevo.Engine.Scenes;
using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>Walks the boxes of a canvas after a change and spreads what they paint over sheets, lowest first.</summary>
internal sealed class Arranger(Canvas canvas) : IDisposable
{
    private readonly List<Sheet> _sheets = [];
    private readonly Dictionary<Box, Panel> _panels = [];
    private readonly List<Box> _gone = [];
    private float _opacity;
    private long _walk;

    public List<Sheet> Sheets => _sheets;

    public void Run()
    {
        _walk++;
        _sheets.Clear();
        _opacity = 1;
        VisitPanel(canvas.Box, Matrix3x2.Identity, Clip.None);
        foreach (var (box, panel) in _panels)
        {
            if (panel.Walk != _walk)
                _gone.Add(box);
        }
        foreach (var box in _gone)
        {
            _panels[box].Dispose();
            _panels.Remove(box);
        }
        _gone.Clear();
    }

    public Sheet NewSheet() => new(canvas.Density, canvas.IsInRoom);

    public void Begin(Sheet sheet, Panel panel)
    {
        sheet.Begin(_walk);
        (sheet.Offset, sheet.Scale, sheet.Opacity) = (panel.Offset, panel.Scale, _opacity);
        _sheets.Add(sheet);
    }

    public void Dispose()
    {
        foreach (var panel in _panels.Values)
            panel.Dispose();
        _panels.Clear();
        _sheets.Clear();
    }

    /// <param name="matrix">From the box's corner to the canvas.</param>
    /// <param name="clip">What masks around it leave to see of the canvas.</param>
    /// <returns>What the panel covers of the canvas.</returns>
    private SKRect VisitPanel(Box box, in Matrix3x2 matrix, Clip clip)
    {
        var scale = new Vector2(
            new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length());
        if (scale.X < 1e-4f || scale.Y < 1e-4f)
            return SKRect.Empty;
        if (!_panels.TryGetValue(box, out var panel))
            _panels[box] = panel = new Panel();
        panel.Begin(_walk, matrix.Translation, scale, CutsItsSheet(box) ? box.Area : Clip.None.Area);
        float outer = _opacity;
        _opacity *= box.Group?.Opacity ?? 1;
        // Sheets lie straight: a turned panel is painted turned.
        var turn = new Matrix3x2(
            matrix.M11 / scale.X, matrix.M12 / scale.X, matrix.M21 / scale.Y, matrix.M22 / scale.Y, 0, 0);
        Visit(box, turn, new Clip(panel.FromCanvas(clip.Area), clip.Radius / scale.X), panel);
        _opacity = outer;
        return panel.End();
    }

    private void Visit(Box box, in Matrix3x2 matrix, Clip clip, Panel panel)
    {
        foreach (var component in box.Object.ComponentList)
        {
            if (component is Graphic { IsRunning: true } graphic)
                Place(graphic, matrix, clip, panel);
        }
        if (box.Mask is { } mask && !CutsItsSheet(box))
            clip = new Clip(matrix.Map(box.Area), mask.Radius).Within(clip);
        if (clip.Area.IsEmpty)
            return;
        foreach (var item in box.Object.ChildList)
        {
            if (item.Watcher is not Box { TakesPart: true } child)
                continue;
            var place = child.ToParent * matrix;
            // PERF: most rows of a long list are out of sight.
            if (child.IsFarFrom(place, clip.Area) || child.IsFarFrom(place, panel.Limit))
                continue;
            if (box == canvas.Box || child.Group is not null)
                panel.AddInner(VisitPanel(child, panel.ToCanvas(place), panel.ToCanvas(panel.Cut(clip))));
            else
                Visit(child, place, clip, panel);
        }
    }

    private void Place(Graphic graphic, in Matrix3x2 matrix, Clip clip, Panel panel)
    {
        var bounds = matrix.Map(SKRect.Inflate(graphic.Box.Area, graphic.Reach, graphic.Reach));
        var visible = bounds.CutTo(clip.Area);
        if (!visible.CutTo(panel.Limit).IsEmpty)
            panel.SheetFor(visible, this).Add(graphic, matrix, visible, clip.Over(bounds));
    }

    // PERF: a panel that is nothing but a straight mask, as in scroll views, is cut by the edges of its sheet. So its
    // graphics look the same wherever they are, and scrolling can move their pixels.
    private static bool CutsItsSheet(Box box) =>
        box is { Mask.Radius: 0, Group: not null } && box.Object.Find<Graphic>() is null;
}

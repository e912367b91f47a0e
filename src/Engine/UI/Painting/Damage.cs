using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>The parts of a sheet that must be painted again, in pixels.</summary>
internal sealed class Damage
{
    private const int Most = 6;

    private readonly List<SKRectI> _parts = new(Most + 1);

    public List<SKRectI> Parts => _parts;

    public void Add(SKRect part, float density, SKPointI moved)
    {
        var pixels = part.ToPixels(density);
        pixels.Offset(moved);
        Add(pixels);
    }

    public void Add(SKRectI part)
    {
        if (part.IsEmpty)
            return;
        // Parts that touch become one, which may then touch others.
        for (int i = _parts.Count - 1; i >= 0; i--)
        {
            if (!_parts[i].IntersectsWithInclusive(part) && _parts.Count < Most)
                continue;
            part = SKRectI.Union(part, _parts[i]);
            _parts.RemoveAt(i);
            i = _parts.Count;
        }
        _parts.Add(part);
    }

    /// <summary>Follows pixels that moved within the area, and adds the strips that they left open.</summary>
    public void Move(SKPointI way, SKRectI area)
    {
        for (int i = 0; i < _parts.Count; i++)
        {
            var part = _parts[i];
            part.Offset(way);
            _parts[i] = part;
        }
        if (way.Y != 0)
            Add(way.Y > 0 ? area with { Bottom = area.Top + way.Y } : area with { Top = area.Bottom + way.Y });
        if (way.X != 0)
            Add(way.X > 0 ? area with { Right = area.Left + way.X } : area with { Left = area.Right + way.X });
    }

    public void Clear() => _parts.Clear();
}

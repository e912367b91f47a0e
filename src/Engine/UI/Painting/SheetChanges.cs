using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>
/// What became different on a sheet between two arrangings. If all that stayed went the same way, as in a scroll view,
/// the painted pixels can go with it.
/// </summary>
internal sealed class SheetChanges(float density)
{
    private readonly List<(SKRect Before, SKRect Now, SKPointI? Way)> _changes = [];
    private SKPointI? _way;
    private bool _partsWays;
    private int _lastOrder;

    /// <summary>In pixels; zero when the pixels must stay.</summary>
    public SKPointI Way => _partsWays ? default : _way ?? default;

    public void Clear()
    {
        _changes.Clear();
        (_way, _partsWays, _lastOrder) = (null, false, -1);
    }

    public void Compare(in Placement before, in Placement now)
    {
        bool isNew = before.Sheet != now.Sheet;
        if (isNew || before.Order <= _lastOrder)
        {
            _changes.Add((isNew ? SKRect.Empty : before.Bounds, now.Bounds, null));
            return;
        }
        _lastOrder = before.Order;
        var way = WayOf(before, now);
        _partsWays |= way is null || (_way is { } common && common != way);
        _way = way;
        if (before.Matrix != now.Matrix || way is null)
            _changes.Add((before.Bounds, now.Bounds, way));
    }

    public void Remove(in Placement before) => _changes.Add((before.Bounds, SKRect.Empty, null));

    /// <summary>Adds what must be painted after the pixels went their way.</summary>
    public void AddTo(Damage damage)
    {
        var common = Way;
        foreach (var (before, now, way) in _changes)
        {
            if (way == common && common != default)
                continue;
            damage.Add(before, density, common);
            damage.Add(now, density, default);
        }
    }

    /// <summary>Null for what must be painted anew wherever it went, as its picture is another.</summary>
    private SKPointI? WayOf(in Placement before, in Placement now)
    {
        if (!before.LooksLike(now))
            return null;
        var way = (now.Matrix.Translation - before.Matrix.Translation) * density;
        // A mask stays where it is and cuts elsewhere.
        if (way != Vector2.Zero && now.Clip != Clip.None)
            return null;
        var whole = new SKPointI((int)MathF.Round(way.X), (int)MathF.Round(way.Y));
        bool isWhole = MathF.Abs(way.X - whole.X) < 0.02f && MathF.Abs(way.Y - whole.Y) < 0.02f;
        return isWhole ? whole : null;
    }
}

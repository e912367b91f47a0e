namespace Mirevo.Engine.UI;

/// <summary>Children side by side, in reading direction.</summary>
public sealed class Row : LayoutGroup
{
    private readonly List<float> _widths = [];
    private Align _align;
    private Align _across = Align.Centre;

    /// <summary>Where the children stand in a row that is wider than they need.</summary>
    public Align Align { get => _align; set => Set(ref _align, value); }

    /// <summary>How they stand in the row's height.</summary>
    public Align Across { get => _across; set => Set(ref _across, value); }

    public override float ContentWidth
    {
        get
        {
            var children = CollectChildren();
            float width = Padding.Width + Spacing * Math.Max(0, children.Count - 1);
            foreach (var child in children)
                width += child.WantedWidth;
            return width;
        }
    }

    public override float ContentHeight(float width)
    {
        var children = CollectChildren();
        ShareWidth(children, width);
        float highest = 0;
        for (int i = 0; i < children.Count; i++)
            highest = Math.Max(highest, children[i].WantedHeight(_widths[i]));
        return highest + Padding.Height;
    }

    internal override void Arrange(Vector2 size)
    {
        var children = CollectChildren();
        float free = ShareWidth(children, size.X);
        float height = size.Y - Padding.Height;
        float start = Padding.Left + Align.Offset(free);
        for (int i = 0; i < children.Count; i++)
        {
            var child = children[i];
            bool stretches = Across == Align.Stretch && child.Height is null;
            float own = stretches ? height : child.WantedHeight(_widths[i]);
            child.Place(start, Padding.Top + Across.Offset(height - own), _widths[i], own);
            start += _widths[i] + Spacing;
        }
    }

    /// <summary>Gives what is left over to those who grow; what is missing, those without a width of their own lose.</summary>
    /// <returns>What nobody took.</returns>
    private float ShareWidth(List<Box> children, float width)
    {
        _widths.Clear();
        float free = width - Padding.Width - Spacing * Math.Max(0, children.Count - 1);
        float growing = 0;
        float yielding = 0;
        foreach (var child in children)
        {
            _widths.Add(child.WantedWidth);
            free -= child.WantedWidth;
            growing += child.Grow;
            yielding += child.Width is null ? child.WantedWidth : 0;
        }
        if (free > 0 && growing == 0)
            return free;
        for (int i = 0; i < children.Count; i++)
        {
            if (free > 0)
                _widths[i] += free * children[i].Grow / growing;
            else if (children[i].Width is null && yielding > 0)
                _widths[i] = Math.Max(0, _widths[i] * (1 + free / yielding));
        }
        return 0;
    }
}

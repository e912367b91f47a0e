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
                width += child.WantedWidth();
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

    /// <summary>Gives what is left over to those who grow. What is missing, the widest lose.</summary>
    /// <returns>What nobody took.</returns>
    private float ShareWidth(List<Box> children, float width)
    {
        _widths.Clear();
        float room = width - Padding.Width - Spacing * Math.Max(0, children.Count - 1);
        float free = room;
        float growing = 0;
        foreach (var child in children)
        {
            _widths.Add(child.WantedWidth());
            free -= child.WantedWidth();
            growing += child.Grow;
        }
        if (free < 0)
            Narrow(children, room);
        if (free <= 0 || growing == 0)
            return Math.Max(0, free);
        for (int i = 0; i < children.Count; i++)
            _widths[i] += free * children[i].Grow / growing;
        return 0;
    }

    /// <summary>Cuts the widest down to one width, so that the others can stay as they are.</summary>
    private void Narrow(List<Box> children, float room)
    {
        float widest = 0;
        // Each round finds children that are narrower than their share and leave more to the others.
        for (float before = -1; widest > before;)
        {
            before = widest;
            float rest = room;
            int count = 0;
            for (int i = 0; i < children.Count; i++)
            {
                bool stays = children[i].Width is not null || _widths[i] <= before;
                rest -= stays ? _widths[i] : 0;
                count += stays ? 0 : 1;
            }
            if (count > 0)
                widest = Math.Max(before, rest / count);
        }
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].Width is null)
                _widths[i] = Math.Min(_widths[i], widest);
        }
    }
}

namespace Mirevo.Engine.UI;

/// <summary>Gives the children of its box their places.</summary>
public abstract class LayoutGroup : BoxComponent, IContent
{
    private readonly List<Box> _children = [];
    private Edges _padding;
    private float _spacing;

    /// <summary>Left free inside the box.</summary>
    public Edges Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Between neighbours.</summary>
    public float Spacing { get => _spacing; set => Set(ref _spacing, value); }

    public abstract float ContentWidth { get; }

    public abstract float ContentHeight(float width);

    /// <summary>Places all children in a box of this size.</summary>
    internal abstract void Arrange(Vector2 size);

    /// <summary>The children that take part now. The list is filled anew by each call.</summary>
    protected List<Box> CollectChildren()
    {
        _children.Clear();
        foreach (var item in Object.ChildList)
        {
            if (item.Watcher is Box { TakesPart: true, IsFree: false } box)
                _children.Add(box);
        }
        return _children;
    }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Box.MarkLayout();
    }

    protected override void Build() => Box.Layout = this;

    protected override void OnEnable() => Box.MarkLayout();

    protected override void OnDisable() => Box.MarkLayout();
}

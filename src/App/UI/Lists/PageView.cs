using Mirevo.Engine.Timing;

namespace Mirevo.UI.Lists;

/// <summary>Stands on the object whose children are pages, and shows them in turn.</summary>
internal abstract class PageView : BoxComponent
{
    private readonly List<Page> _pages = [];

    public IReadOnlyList<Page> Pages => _pages;

    /// <summary>Takes in the children that are there now.</summary>
    public void Collect()
    {
        _pages.Clear();
        foreach (var child in Object.Children)
        {
            if (!child.IsLeaving)
                _pages.Add(child.GetOrAdd<Page>());
        }
    }

    public abstract void JumpTo(int page);

    /// <param name="from">The page that shows now.</param>
    public abstract Tween<float> Turn(int from, int to);
}

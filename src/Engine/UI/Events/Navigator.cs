using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Painting;

namespace Mirevo.Engine.UI.Events;

/// <summary>Finds where tab and arrow keys lead: to whatever a click could reach.</summary>
internal sealed class Navigator(UserInterface owner)
{
    private readonly List<SceneObject> _reachable = [];

    /// <summary>Texts, too, for those who have them read aloud.</summary>
    public bool ReachesTexts { get; set; }

    /// <summary>Where tab goes on from while nothing is selected that can still be reached.</summary>
    public SceneObject? Start { get; set; }

    public SceneObject? Next(SceneObject? from, Keystroke stroke)
    {
        Vector2? way = stroke.Key switch
        {
            Key.LeftArrow => -Vector2.UnitX,
            Key.RightArrow => Vector2.UnitX,
            Key.UpArrow => -Vector2.UnitY,
            Key.DownArrow => Vector2.UnitY,
            _ => null,
        };
        if (way is null && stroke.Key != Key.Tab)
            return null;
        if (way is null || from is null)
            return Next(from, isBack: (stroke.Modifiers & KeyModifiers.Shift) != 0);
        CollectReachable();
        return Nearest(from, way.Value);
    }

    /// <summary>The one behind the last is the first. Where the selected one is gone, it begins anew.</summary>
    public SceneObject? Next(SceneObject? from, bool isBack)
    {
        CollectReachable();
        if (_reachable.Count == 0)
            return null;
        int at = from is null ? -1 : _reachable.IndexOf(from);
        if (at < 0 && !isBack && Start is not null)
            at = _reachable.IndexOf(Start);
        int next = at < 0 && isBack ? _reachable.Count - 1 : at + (isBack ? -1 : 1);
        return _reachable[(next + _reachable.Count) % _reachable.Count];
    }

    /// <summary>What learners came for lies on the lower canvases, and what always stands in a corner above them.</summary>
    public IReadOnlyList<SceneObject> CollectReachable()
    {
        _reachable.Clear();
        foreach (var canvas in owner.Canvases.OrderBy(static canvas => canvas.Order))
        {
            int first = _reachable.Count;
            canvas.Object.Get<UIWindow>().Collect(_reachable, ReachesTexts);
            for (int i = _reachable.Count - 1; i >= first; i--)
            {
                if (!HitTest.IsInteractable(_reachable[i]) || !IsOpen(_reachable[i], canvas))
                    _reachable.RemoveAt(i);
            }
        }
        return _reachable;
    }

    /// <summary>A click in its middle would meet it, or the list that it is scrolled out of. Texts may let clicks through.</summary>
    private bool IsOpen(SceneObject item, Canvas canvas)
    {
        var point = MiddleOf(item);
        var seen = item;
        for (var at = item.Parent; at is not null; at = at.Parent)
        {
            if (at.Find<Mask>() is not { IsRunning: true, Box: var mask })
                continue;
            var area = mask.ToCanvas.Map(mask.Area);
            if (area.Contains(point.X, point.Y))
                continue;
            point = Vector2.Clamp(point, new Vector2(area.Left + 1, area.Top + 1), new Vector2(area.Right - 1, area.Bottom - 1));
            seen = at;
        }
        var met = canvas.IsInRoom ? HitTest.Topmost(canvas.Box, point) : owner.HitAt(point * owner.Scale).Item;
        bool isText = item.Find<ISelectHandler>() is not { CanBeSelected: true };
        return met is null ? isText : Contains(seen, met) || (isText && Contains(met, item));
    }

    private static bool Contains(SceneObject outer, SceneObject? item)
    {
        while (item is not null && item != outer)
            item = item.Parent;
        return item is not null;
    }

    private SceneObject? Nearest(SceneObject from, Vector2 way)
    {
        var start = MiddleOf(from);
        SceneObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (var item in _reachable)
        {
            var line = MiddleOf(item) - start;
            float ahead = Vector2.Dot(line, way);
            float aside = (line - ahead * way).Length();
            // What lies rather beside than ahead is reached by the other arrows.
            if (ahead < 1 || aside > 3 * ahead || ahead + 2 * aside >= least)
                continue;
            least = ahead + 2 * aside;
            nearest = item;
        }
        return nearest;
    }

    private static Vector2 MiddleOf(SceneObject item)
    {
        var box = item.Box();
        return Vector2.Transform(box.Size / 2, box.ToCanvas);
    }
}

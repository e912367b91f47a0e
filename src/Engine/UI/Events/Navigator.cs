using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Painting;

namespace Mirevo.Engine.UI.Events;

/// <summary>Finds where tab and arrow keys lead: to whatever a click could reach.</summary>
internal sealed class Navigator(UserInterface owner)
{
    private readonly List<SceneObject> _reachable = [];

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
        CollectReachable();
        if (_reachable.Count == 0)
            return null;
        int at = from is null ? -1 : _reachable.IndexOf(from);
        if (way is { } towards && at >= 0)
            return Nearest(from!, towards);
        bool isBack = (stroke.Modifiers & KeyModifiers.Shift) != 0;
        int next = at < 0 && isBack ? _reachable.Count - 1 : at + (isBack ? -1 : 1);
        return _reachable[(next + _reachable.Count) % _reachable.Count];
    }

    private void CollectReachable()
    {
        _reachable.Clear();
        foreach (var canvas in owner.Canvases)
            Collect(canvas.Object, canvas);
    }

    private void Collect(SceneObject item, Canvas canvas)
    {
        if (!item.ActiveInTree || item.IsLeaving)
            return;
        if (item.Find<ISelectHandler>() is { CanBeSelected: true } && HitTest.IsInteractable(item) && IsOpen(item, canvas))
            _reachable.Add(item);
        foreach (var child in item.ChildList)
            Collect(child, canvas);
    }

    /// <summary>A click in its middle would meet it, or the list that it is scrolled out of.</summary>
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
        while (met is not null && met != seen)
            met = met.Parent;
        return met is not null;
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

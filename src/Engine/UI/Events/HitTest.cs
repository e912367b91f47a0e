using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI.Events;

/// <summary>Finds what a press would meet.</summary>
internal static class HitTest
{
    /// <summary>The topmost object at a point of the box that does not let presses through.</summary>
    /// <param name="isMasked">The box lies in a list or the like, which may have many parts out of sight.</param>
    public static SceneObject? Topmost(Box box, Vector2 point, bool isMasked = false)
    {
        if (box.Group is { LetsPressesThrough: true } || (isMasked && box.IsFarFrom(point)))
            return null;
        bool isInside = box.Area.Contains(point.X, point.Y);
        if (isInside || box.Mask is null)
        {
            if (TopmostChild(box, point, isMasked || box.Mask is not null) is { } child)
                return child;
        }
        return isInside && TakesPresses(box) ? box.Object : null;
    }

    /// <summary>Nothing above switches it off.</summary>
    public static bool IsInteractable(SceneObject item)
    {
        for (var at = item; at is not null; at = at.Parent)
        {
            if (at.Find<Group>() is { IsRunning: true, IsInteractable: false })
                return false;
        }
        return true;
    }

    private static SceneObject? TopmostChild(Box box, Vector2 point, bool isMasked)
    {
        var children = box.Object.ChildList;
        for (int i = children.Count - 1; i >= 0; i--)
        {
            if (children[i].Watcher is Box { TakesPart: true } child
                && Matrix3x2.Invert(child.ToParent, out var inverse)
                && Topmost(child, Vector2.Transform(point, inverse), isMasked) is { } found)
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>It shows something, or has a use for presses itself.</summary>
    private static bool TakesPresses(Box box)
    {
        foreach (var component in box.Object.ComponentList)
        {
            if (component.IsRunning && (component is Graphic graphic
                ? !graphic.LetsPressesThrough
                : component is IPressHandler or IScrollHandler))
            {
                return true;
            }
        }
        return false;
    }
}

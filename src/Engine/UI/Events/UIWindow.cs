using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Engine.UI.Events;

/// <summary>
/// A panel as the keyboard goes through it. Every canvas is one, and collects what it holds whenever a key asks for it, in
/// reading order. Add one to a part of a panel that needs another order.
/// </summary>
public sealed class UIWindow : Component
{
    /// <summary>Reference pixels within which things count as one row.</summary>
    private const float RowTolerance = 8;

    /// <summary>The keyboard passes it by.</summary>
    public bool ForceIgnore { get; set; }

    /// <summary>If there are any, only these and what lies in them can be reached, in this order.</summary>
    public IReadOnlyList<SceneObject> PreferredOrderOfElements { get; set; } = [];

    /// <summary>One row after the other, where the parts were made column by column.</summary>
    public bool GoesAlongRows { get; set; }

    /// <param name="withTexts">Also what can only be read.</param>
    internal void Collect(List<SceneObject> elements, bool withTexts)
    {
        if (ForceIgnore)
            return;
        int first = elements.Count;
        if (PreferredOrderOfElements.Count == 0)
            CollectBelow(Object, elements, withTexts);
        foreach (var item in PreferredOrderOfElements)
        {
            if (item.Exists())
                CollectFrom(item, elements, withTexts);
        }
        if (GoesAlongRows)
            SortByRows(elements, first);
    }

    private static void CollectFrom(SceneObject item, List<SceneObject> elements, bool withTexts)
    {
        if (!item.ActiveInTree || item.IsLeaving)
            return;
        if (CanBeSelected(item, withTexts) || (withTexts && IsReadAlone(item)))
            elements.Add(item);
        if (item.Find<UIWindow>() is { } inner)
            inner.Collect(elements, withTexts);
        else
            CollectBelow(item, elements, withTexts);
    }

    private static void CollectBelow(SceneObject item, List<SceneObject> elements, bool withTexts)
    {
        foreach (var child in item.ChildList)
            CollectFrom(child, elements, withTexts);
    }

    /// <summary>Who has texts read aloud goes from one to the next, so that nothing has to be scrolled.</summary>
    private static bool CanBeSelected(SceneObject item, bool withTexts) =>
        item.Find<ISelectHandler>() is { CanBeSelected: true } handler && !(withTexts && handler is ScrollBar);

    /// <summary>The text on a control is read with that, and the dot before a line not at all.</summary>
    private static bool IsReadAlone(SceneObject item) =>
        (item.Find<Text>()?.PlainValue.Any(char.IsLetterOrDigit) == true || item.Find<Graphic>() is { Description.Length: > 0 })
        && item.FindInParents<Control>() is null;

    private static void SortByRows(List<SceneObject> elements, int first)
    {
        var sorted = elements.Skip(first)
            .OrderBy(static item => MathF.Round(item.Box().ToCanvas.Translation.Y / RowTolerance))
            .ThenBy(static item => item.Box().IsRightToLeft ? -item.Box().ToCanvas.Translation.X : item.Box().ToCanvas.Translation.X)
            .ToList();
        elements.RemoveRange(first, elements.Count - first);
        elements.AddRange(sorted);
    }
}

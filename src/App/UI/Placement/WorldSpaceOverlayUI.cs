namespace Mirevo.UI.Placement;

/// <summary>Lets panels in the room show through whatever stands before them.</summary>
public sealed class WorldSpaceOverlayUI : Component
{
    /// <summary>Without any, all panels on and below its object, or else the one that it stands on.</summary>
    public IReadOnlyList<Canvas> UiElementsToApplyTo { get; init; } = [];

    protected override void OnStart()
    {
        IReadOnlyList<Canvas> panels = UiElementsToApplyTo.Count > 0 ? UiElementsToApplyTo : Object.FindAllInChildren<Canvas>();
        if (panels.Count == 0 && Object.FindInParents<Canvas>() is { } own)
            panels = [own];
        foreach (var panel in panels)
            panel.IsOnTop = true;
    }
}

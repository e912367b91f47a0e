using Mirevo.Core.Commands;
using Mirevo.StepGraph.Shortcuts;

namespace Mirevo.DevTools.Overlays;

/// <summary>Buttons for what keys do: go back, on, and to the next step.</summary>
public sealed class ShortcutOverlay : BoxComponent
{
    protected override void Build()
    {
        var strip = this.Fill().AddRow().Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY); // Nothing else is there.
        strip.Padding = Metrics.StripPadding;
        strip.Object.Add<Background>().Surface = Surface.Strip;
        AddButton("fast_rewind", "progression/back", ControlEvent.Rewind);
        AddButton("fast_forward", "progression/on", ControlEvent.FastForward);
        AddButton("skip_next", "steps/skip", ControlEvent.SkipNode);

        void AddButton(string icon, string term, ControlEvent control) =>
            strip.AddIconButton(icon, term, () => Request(control), ControlStyle.Bare);
    }

    /// <summary>The same as the keys do.</summary>
    private static void Request(ControlEvent control)
    {
        ShortcutController.RequestShortcut(control);
        if (control == ControlEvent.SkipNode)
            CommandsCentre.InvokeCommand(Command.SkipNode);
    }
}

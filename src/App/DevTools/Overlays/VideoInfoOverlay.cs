/*
 * Shows a strip at the top with the frame rate, which its DebugUI child counts for itself, and the
 * main camera's size in pixels.
 */
using Mirevo.Engine.Drawing;

namespace Mirevo.DevTools.Overlays;

/// <summary>How large the picture is, and how smoothly it moves.</summary>
public sealed class VideoInfoOverlay : BoxComponent
{
    private Text _size = null!;

    protected override void Build()
    {
        var strip = this.Fill().AddRow(Space.Normal).Pin(Anchor.Top, y: Metrics.MarginY);
        strip.Padding = new Edges(Space.Normal, Space.Tiny);
        strip.Object.Add<Background>().Surface = Surface.Strip;
        strip.AddChild<DebugUI>();
        _size = strip.AddText("", colour: Palette.TextSoft);
    }

    protected override void Update()
    {
        // Read on every Update, so a change of size shows at once; while there is no main camera,
        // the last size stays.
        if (Camera.Main is { } camera)
            _size.Value = $"{camera.PixelSize.Width} x {camera.PixelSize.Height}";
    }
}

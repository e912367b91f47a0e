using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;
using SkiaSharp;

namespace Mirevo.Benchmarks.UI;

/// <summary>
/// By how much a frame is longer in which a page turns on a screen in the room. It was drawn beside the frames, with as many
/// pixels as the screen has, however large the page is.
/// </summary>
public sealed class SlideTurn : InterfaceBenchmark
{
    private readonly SKImage[] _pages = [Draw(SKColors.White), Draw(SKColors.Beige)];
    private Picture? _page;
    private int _turns;

    public override string Name => "slide-turn";

    protected override void Build(Canvas canvas)
    {
        canvas.IsInRoom = true;
        _page = canvas.Sized(480, 270).AddChild<Picture>().Fill();
    }

    protected override void Change() => _page!.Image = _pages[++_turns % 2];

    private static SKImage Draw(SKColor ground)
    {
        using var surface = SKSurface.Create(new SKImageInfo(960, 540));
        surface.Canvas.Clear(ground);
        return surface.Snapshot();
    }
}

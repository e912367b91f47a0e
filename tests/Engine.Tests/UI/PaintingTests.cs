/*
 * Counts how often graphics are painted, and with which clip, so that needless painting makes a
 * test fail. A test builds Plates below the canvas, runs frames through the TestWorld and compares
 * the counts that Plate.Paint keeps. xUnit makes a new instance for each test and disposes it
 * afterwards, so counts start at zero and no world is shared.
 */
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;
using SkiaSharp;

namespace Mirevo.Engine.Tests.UI;

public sealed class PaintingTests : IDisposable
{
    /// <summary>
    /// Has to stand before the canvas: field initialisers run in textual order, and the scene
    /// object below is made without naming a world.
    /// </summary>
    private readonly TestWorld _world = new();
    private readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void MovingFadingAndScalingAPanelPaintsNothing()
    {
        var plate = Add(_canvas.Object, 300, 200);
        var child = Add(plate.Object, 50, 50);
        // The first frame paints both once, which is the baseline for the frames that follow.
        _world.Frame();
        Assert.Equal((1, 1), (plate.Painted, child.Painted));

        var group = plate.Object.Add<Group>();
        // The steps stop short of nothing to see: at i = 9 the scale is 0.55 and the opacity 0.1,
        // so the plate stays visible.
        for (int i = 1; i < 10; i++)
        {
            plate.Box.Position = new Vector2(i * 7, 0);
            plate.Transform.LocalScale = new Vector3(1 - i * 0.05f);
            group.Opacity = 1 - i * 0.1f;
            _world.Frame();
        }
        Assert.Equal((1, 1), (plate.Painted, child.Painted));
    }

    [Fact]
    public void AChangedGraphicRepaintsItsOwnRectangleOnly()
    {
        var panel = Add(_canvas.Object, 400, 300);
        var meter = Add(panel.Object, 40, 10).Pin(Anchor.TopLeft, 10, 10);
        var far = Add(panel.Object, 40, 40).Pin(Anchor.BottomRight);
        _world.Frame();

        meter.MarkChanged();
        _world.Frame();
        // The panel paints again because it lies under the meter; the far plate, in the opposite
        // corner, is not touched by that rectangle.
        Assert.Equal((2, 2, 1), (panel.Painted, meter.Painted, far.Painted));
        float scale = UserInterface.Of(_world.World).Scale;
        // The clip is in device pixels, hence the scale; up to 3 pixels more are allowed around
        // the meter.
        Assert.InRange(panel.LastClip.Width, 40 * scale, 40 * scale + 3);
        Assert.InRange(panel.LastClip.Height, 10 * scale, 10 * scale + 3);
    }

    [Fact]
    public void ScrollingPaintsOnlyWhatComesIntoSight()
    {
        var view = new SceneObject("List", _canvas.Object).Add<ScrollView>().Sized(200, 360);
        var rows = Enumerable.Range(0, 1000).Select(_ => Add(view.Content.Object, null, 36)).ToList();
        _world.Frame();
        // A view 360 high shows ten rows of 36, so 990 rows must stay unpainted.
        Assert.Equal(10, rows.Sum(static row => row.Painted));

        // Two rows of 36 go out at the top and two come in below, so 12 paintings are the least
        // possible. Rows 3 to 5 stay in sight and keep their single one.
        view.Offset = 72;
        _world.Frame();
        Assert.Equal([1, 1, 1], rows[3..6].Select(static row => row.Painted));
        Assert.InRange(rows.Sum(static row => row.Painted), 12, 14);
    }

    /// <summary>A group has pixels of its own, which the edges of the list's do not cut.</summary>
    [Fact]
    public void APageInsideAListEndsWhereTheListDoes()
    {
        var view = new SceneObject("List", _canvas.Object).Add<ScrollView>().Sized(200, 100);
        var page = Add(view.Content.Object, null, 300);
        page.Object.Add<Group>();
        _world.Frame();
        Assert.InRange(page.LastClip.Height, 1, 100 * UserInterface.Of(_world.World).Scale + 3);
    }

    [Fact]
    public void WhatIsGoneFromAPanelLeavesNoTrace()
    {
        var panel = Add(_canvas.Object, 400, 300);
        var gone = Add(panel.Object, 40, 10);
        _world.Frame();
        gone.Object.Destroy();
        _world.Frame();
        Assert.Equal(2, panel.Painted);
    }

    [Fact]
    public void PanelsWithoutAnythingToSeeAreNoTrouble()
    {
        // Nothing is asserted below, so the test can fail just by an exception, which is why
        // errors have to stop the world.
        _world.World.StopsOnErrors = true;
        _canvas.AddText("");
        Add(_canvas.Object, 0, 100);
        Add(_canvas.Object, 100, 100).Pin(Anchor.Left, x: -100);
        var mask = new SceneObject("Mask", _canvas.Object).Add<Mask>().Sized(100, 0);
        Add(mask.Object, 100, 100);
        _world.Frame();
    }

    [Fact]
    public void AnInterfaceThatNobodyTouchesAllocatesNothing()
    {
        var panel = Add(_canvas.Object, 400, 300);
        for (int i = 0; i < 10; i++)
            Add(panel.Object, 100, 100);
        UserInterface.Of(_world.World).Pointer.MoveTo(new Vector2(640, 360));
        // Lets first-time work, such as compiling methods and growing buffers, happen before the
        // measurement begins.
        _world.Frames(50);

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
        {
            UserInterface.Of(_world.World).Pointer.MoveTo(new Vector2(640, 360));
            _world.Frame();
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// A null width or height sets no size in that direction, as for the rows of a list.
    /// </summary>
    private static Plate Add(SceneObject parent, float? width, float? height) =>
        new SceneObject("Plate", parent).Add<Plate>().Sized(width, height);

    private sealed class Plate : Graphic
    {
        public int Painted { get; private set; }

        public SKRect LastClip { get; private set; }

        public override void Paint(SKCanvas canvas, SKRect bounds)
        {
            Painted++;
            LastClip = canvas.DeviceClipBounds;
        }
    }
}

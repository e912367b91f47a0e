/*
 * Checks the sizes and places that the interface layout works out for boxes, rows, columns and
 * grids. The tests hang boxes below a screen of 1000 by 500 and read Size or CornerOf straight
 * after a change. None of them runs a frame, so the layout has to be brought up to date by the
 * time it is read. CornerOf gives the upper left corner, with y growing downwards.
 */
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Engine.Tests.UI;

public sealed class LayoutTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly Box _screen = new SceneObject("Screen").Add<Box>().Sized(1000, 500);

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(Anchor.TopLeft, 10, 20, 10, 20)]
    [InlineData(Anchor.Top, 0, 20, 450, 20)]
    [InlineData(Anchor.Centre, 10, 20, 460, 245)]
    [InlineData(Anchor.BottomRight, 10, 20, 890, 430)]
    public void PinnedBoxesKeepTheirDistanceFromEdges(Anchor anchor, float x, float y, float left, float top)
    {
        var box = _screen.AddChild<Box>().Sized(100, 50).Pin(anchor, x, y);
        // The distance counts inwards from the pinned edge: for BottomRight 1000 - 100 - 10 = 890
        // and 500 - 50 - 20 = 430. In the centre it is added to the middle place, 450 + 10 and 225
        // + 20.
        Assert.Equal(new Vector2(left, top), CornerOf(box));

        _screen.Direction = Direction.RightToLeft;
        // Right to left mirrors the place across the screen's width, so a left of 10 becomes 890;
        // the height stays.
        Assert.Equal(new Vector2(1000 - 100 - left, top), CornerOf(box));
    }

    [Fact]
    public void AFillingBoxFollowsItsParent()
    {
        var box = _screen.AddChild<Box>().Fill(new Edges(10, 20, 30, 40));
        // The first and third edge narrow the width, 1000 - 10 - 30 = 960, and the other two the
        // height, 500 - 20 - 40 = 440.
        Assert.Equal(new Vector2(960, 440), box.Size);
        _screen.Width = 2000;
        Assert.Equal(new Vector2(1960, 440), box.Size);
    }

    [Fact]
    public void AContentSizedRowCountsChildrenMadeInTheSameCall()
    {
        var row = _screen.AddRow(spacing: 10);
        row.AddChild<Box>().Sized(30, 20);
        row.AddChild<Box>().Sized(50, 40);
        // Widths add up with the spacing, 30 + 10 + 50, while the height is that of the tallest
        // child.
        Assert.Equal(new Vector2(90, 40), row.Box.Size);

        var third = row.AddChild<Box>().Sized(100, 10);
        Assert.Equal(200, row.Box.Size.X);

        third.Object.Destroy();
        // The destroyed box is still listed as a child until a frame ends, but the layout already
        // leaves it out, along with its spacing.
        Assert.Equal(3, row.Object.Children.Count);
        Assert.Equal(90, row.Box.Size.X);

        row.Object.Children[0].ActiveSelf = false;
        Assert.Equal(50, row.Box.Size.X);
    }

    [Theory]
    [InlineData(400, 0, 100, 300)]
    [InlineData(400, 1, 200, 200)]
    [InlineData(250, 0, 100, 150)]
    public void ARowGivesWhatIsLeftToThoseWhoGrow(float width, float firstGrows, float first, float second)
    {
        var row = _screen.AddRow().Sized(width);
        // Both boxes start at their content's 100. At width 400 the 200 left over go wholly to the
        // second, or in halves when both grow by 1; at 250 there are just 50 to give.
        var boxes = new[] { row.AddRow().Grow(firstGrows), row.AddRow().Grow() };
        foreach (var box in boxes)
            box.AddChild<Box>().Sized(100, 10);
        Assert.Equal([first, second], boxes.Select(static box => box.Box.Size.X));
    }

    [Fact]
    public void ARowWithTooLittleRoomNarrowsItsWidest()
    {
        var row = _screen.AddRow(spacing: 10).Sized(300);
        var shortText = row.AddText("Pace");
        var longText = row.AddText("This is much longer than the row is wide, and so it has to wrap");
        float before = shortText.ContentWidth;
        Assert.Equal(before, shortText.Box.Size.X);
        // Without the spacing, 290 units remain. The short text keeps its full width and the long
        // one takes the rest, wrapping to at least two lines, which makes the row higher.
        Assert.Equal(290 - before, longText.Box.Size.X, 0.01f);
        Assert.True(row.Box.Size.Y >= 2 * longText.Style.Line);
    }

    [Fact]
    public void AGridFillsLineByLine()
    {
        var grid = _screen.AddGrid(columns: 3, spacing: 10).Sized(320);
        // ToList builds the boxes now and once; the bare query would add none before the first
        // check and new ones whenever it was run.
        var boxes = Enumerable.Range(1, 5).Select(number => grid.AddChild<Box>().Sized(height: number * 10)).ToList();
        // The columns are (320 - 2 * 10) / 3 = 100 wide. The lines are as high as their tallest
        // boxes, 30 and 50, which with the spacing makes 90.
        Assert.Equal(new Vector2(320, 90), grid.Box.Size);
        // The fifth box is the second in the second line: 100 + 10 across and 30 + 10 down.
        Assert.Equal(new Vector2(110, 40), CornerOf(boxes[4]) - CornerOf(grid.Box));
        Assert.Equal(100, boxes[4].Size.X);
    }

    [Fact]
    public void WhatIsSwitchedOffCanBeMeasured()
    {
        var panel = _screen.AddColumn().Sized(300);
        panel.Object.ActiveSelf = false;
        var first = panel.AddColumn();
        first.AddChild<Box>().Sized(height: 40);
        // The width comes down from the panel and the height up from the innermost box, even
        // though the panel is inactive throughout.
        Assert.Equal(new Vector2(300, 40), first.Box.Size);
        Assert.Equal(new Vector2(300, 40), panel.Box.Size);
    }

    [Fact]
    public void WhoeverMovesTheTransformMovesTheBoxForGood()
    {
        var box = _screen.AddChild<Box>().Sized(100, 50);
        Assert.Equal(Vector3.Zero, box.Transform.LocalPosition);
        box.Transform.LocalPosition = new Vector3(5, 7, 0.15f);
        Assert.Equal(new Vector2(5, 7), box.Position);

        _screen.Width = 1200;
        // The offset survives the new layout: (1200 - 100) / 2 + 5 = 555. The transform's y points
        // up, so 7 is taken from the middle place: 225 - 7 = 218.
        Assert.Equal(new Vector2(555, 218), CornerOf(box));
        // The layout sets x and y and must leave a depth given by hand alone.
        Assert.Equal(0.15f, box.Transform.LocalPosition.Z);
    }

    /// <summary>The upper left corner on the screen.</summary>
    private static Vector2 CornerOf(Box box) => -box.FromCanvas(Vector2.Zero);
}

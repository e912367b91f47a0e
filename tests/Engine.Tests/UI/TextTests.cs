/*
 * Checks Text as a widget on a canvas: how its box follows its words, how it shrinks, flows over
 * columns and reports clicked links. Sizes are read straight after a property is set, without a
 * frame, so the layout has to be up to date whenever it is asked for. Expected heights are
 * multiples of the body line, 21.
 */
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Typography;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Engine.Tests.UI;

public sealed class TextTests : IDisposable
{
    /// <summary>
    /// Long enough to fill two columns of three lines and go on in a third.
    /// </summary>
    private const string Long = "Most of them came in the first twenty seconds, while you were still looking for your example.";

    private readonly TestWorld _world = new();
    private readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ATextIsAsWideAsItsLineUntilItHasToWrap()
    {
        var text = _canvas.AddText("Continue");
        var free = text.Box.Size;
        Assert.Equal(21, free.Y);

        // Narrower than "Continue" alone, so the longer text has to take two lines of 21, and the
        // box stops at the limit.
        text.Box.MaxWidth = free.X - 10;
        text.Value = "Continue now";
        Assert.Equal(new Vector2(free.X - 10, 42), text.Box.Size);

        text.Value = "";
        // An empty text takes no room, not even the height of one line.
        Assert.Equal(Vector2.Zero, text.Box.Size);
    }

    [Fact]
    public void ATextShrinksUntilItsWordsAreWhole()
    {
        var text = _canvas.AddText("Extraordinary", TypeStyle.Display).Sized(100, 34);
        text.SmallestSize = 12;
        Assert.Equal(1, text.LineCount);
        Assert.InRange(text.Size, 12, 16);

        text.Sized(100, 17);
        Assert.InRange(text.Size, 12, 14);
        text.Sized(500, 100);
        // With room again the text returns to the full size of its style, so shrinking must start
        // from that and not from the last result.
        Assert.Equal(28, text.Size);
    }

    [Fact]
    public void ColumnsGoOnWhereTheOneBeforeEnds()
    {
        var columns = Enumerable.Range(0, 4).Select(_ => _canvas.AddText("").Sized(100, 63)).ToList();
        columns.ForEach(static column => column.Overflow = Overflow.Cut);
        columns[0].Value = Long;
        Text.Flow(columns);
        // The sum matches only if no character, spaces at the breaks included, is dropped or shown
        // twice.
        Assert.Equal(Long.Length, columns.Sum(static column => column.ShownLength));
        Assert.All(columns[..2], static column => Assert.Equal(3, column.LineCount));

        columns[0].Value = "Short";
        Text.Flow(columns);
        // Flowing again has to empty the later columns, which still hold the rest of the long
        // text.
        Assert.Equal([5, 0, 0, 0], columns.Select(static column => column.ShownLength));
    }

    [Fact]
    public void AClickTellsWhichLinkItMet()
    {
        var clicked = new List<string>();
        var text = _canvas.AddText("Read <link=\"terms\">our terms</link>.").Pin(Anchor.TopLeft);
        text.Object.Add<TextLinks>().Clicked.Add(clicked.Add);
        _world.Frame();
        // The three places are on "Read", on the link and far beyond the end of the line.
        foreach (float x in (float[])[10, 60, 400])
            Click(x);
        Assert.Equal(["terms"], clicked);
    }

    private void Click(float x)
    {
        var owner = UserInterface.Of(_world.World);
        owner.Pointer.MoveTo(new Vector2(x, 10) * owner.Scale);
        owner.Pointer.Press();
        owner.Pointer.Release();
    }
}

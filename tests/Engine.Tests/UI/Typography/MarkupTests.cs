/*
 * Describes what RichText makes of markup: the plain text that is shown, and the spans that carry
 * its styles. Parse reads tags and leaves whatever it does not accept as written, while Literal
 * takes the text as it is. Broken input must give some readable result and not an exception, so
 * many cases are malformed on purpose.
 */
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Typography;
using SkiaSharp;

namespace Mirevo.Engine.Tests.UI.Typography;

public sealed class MarkupTests
{
    /// <summary>
    /// Known tags vanish even when unclosed or closed twice. Unknown names and values out of range
    /// stay visible, and each kind of line ending becomes a single \n.
    /// </summary>
    [Theory]
    [InlineData("one<br>two<br/>three", "one\ntwo\nthree")]
    [InlineData("<b>never closed", "never closed")]
    [InlineData("closed</b></color> twice", "closed twice")]
    [InlineData("a < b > c", "a < b > c")]
    [InlineData("half a <b", "half a <b")]
    [InlineData("<<b>x</b>>", "<x>")]
    [InlineData("<script>x</script>", "<script>x</script>")]
    [InlineData("<color=nonsense>x", "<color=nonsense>x")]
    [InlineData("<size=99999>x", "<size=99999>x")]
    [InlineData("<size=-1>x<indent=NaN%>y", "<size=-1>x<indent=NaN%>y")]
    [InlineData("Windows\r\nMac\rUnix\n", "Windows\nMac\nUnix\n")]
    public void WhatIsNoTagShowsAsItIsWritten(string markup, string shown) =>
        Assert.Equal(shown, RichText.Parse(markup).Plain);

    /// <summary>
    /// The lone surrogate is replaced by one character, so the length of the text stays the same.
    /// </summary>
    [Fact]
    public void HalfAnEmojiShowsAsBroken() => Assert.Equal("half \uFFFD!", RichText.Literal("half \uD83D!").Plain);

    [Fact]
    public void ThousandsOfOpenTagsAreReadAtOnce()
    {
        // 400,000 characters with a "<" after every tag. Searching the rest of the text anew for
        // each of them would take time that grows with the square of the length.
        string hostile = string.Concat(Enumerable.Repeat("<b><", 100_000));
        Assert.StartsWith("<<", RichText.Parse(hostile).Plain);
    }

    [Fact]
    public void TagsCloseInAnyOrder()
    {
        // Closing the bold inside the link ends just the bold: each span carries its full style,
        // and tags need not nest.
        var spans = RichText.Parse("<#FF9416><b><u><link=\"privacy\">a</b>b</link>c</u></color>d").Spans;

        var open = new SpanStyle { Colour = Palette.Accent, Bold = true, Underlined = true, Link = "privacy" };
        Assert.Equal(
            [
                new TextSpan("a", open),
                new TextSpan("b", open with { Bold = false }),
                new TextSpan("c", open with { Bold = false, Link = null }),
                new TextSpan("d", default),
            ],
            spans);
    }

    /// <summary>
    /// Six digits leave out the alpha, which is then full; small letters are allowed.
    /// </summary>
    [Theory]
    [InlineData("cyan", 0xFF00FFFF)]
    [InlineData("#d59af9", 0xFFD59AF9)]
    public void ColoursHaveNamesOrNumbers(string value, uint colour) =>
        Assert.Equal(new SKColor(colour), RichText.Parse($"<color={value}>x").Spans[0].Style.Colour);

    [Fact]
    public void ListSignsAreIconsAndStayChineseInChinese()
    {
        string item = RichText.Parse("<color=#FF9416>\u9999</color><indent=5%>Do not rush</indent>").Plain;
        Assert.Equal($"{Icons.CharacterOf("remove")}Do not rush", item);
        Assert.Equal("香港", RichText.Parse("<color=#FF9416>香</color>港").Plain);
    }

    [Fact]
    public void InALiteralTextNoTagWorks()
    {
        const string answer = "I like <b>HTML</b><br>";
        Assert.Equal([new TextSpan(answer, default)], RichText.Literal(answer).Spans);
    }
}

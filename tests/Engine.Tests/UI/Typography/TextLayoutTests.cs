/*
 * Tests TextLayout without a scene or a canvas: line breaks, heights, cutting, and the way between
 * character indices and places. Lay parses markup and lays it out, usually with a variation of the
 * shared body setting. Indices count UTF-16 units of the plain text, with tags already gone.
 * Several texts mix scripts, because there the order on screen differs from the order in the
 * string.
 */
using System.Globalization;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Typography;
using SkiaSharp;

namespace Mirevo.Engine.Tests.UI.Typography;

public sealed class TextLayoutTests
{
    /// <summary>
    /// Shared by the tests and left unchanged: "with" makes a copy.
    /// </summary>
    private static readonly TextSetting _body = new(TypeStyle.Body);

    [Fact]
    public void AWordWrapsAsSoonAsItDoesNotFit()
    {
        // The measured width is used as the limit itself, so a line that fits exactly must not
        // wrap. Two units less push "two" down as well.
        float width = Lay("one two").Size.Width;

        Assert.Equal(2, Lay("one two three", _body with { Width = width }).LineCount);
        Assert.Equal(3, Lay("one two three", _body with { Width = width - 2 }).LineCount);
    }

    /// <summary>
    /// A bar marks the start of a line. In the first row "it" alone would not fit, and "without"
    /// comes down to keep it company; "something" is long enough to stand alone.
    /// </summary>
    [Theory]
    [InlineData("Now go on |without it")]
    [InlineData("Now go on without |something")]
    [InlineData("That is it. Well, |now go on |without it")]
    [InlineData("So undoubtedly, |well")]
    [InlineData("Now we go on |so, if I")]
    public void TheLastLineIsNotTooShort(string lines)
    {
        string text = lines.Replace("|", "");
        var layout = Lay(text, _body with { Width = Lay("Now go on without").Size.Width, LeavesNoWordAlone = true });

        // Puts the bars back where the layout breaks, so that a failure shows both ways of
        // breaking side by side.
        string shown = string.Concat(text.Select((letter, i) => IsFirst(i) ? $"|{letter}" : $"{letter}"));
        Assert.Equal(lines, shown);

        // A character begins a line if its caret lies lower than that of the one before; the first
        // has none before it and is left out.
        bool IsFirst(int i) => i > 0 && layout.CaretAt(i).Top > layout.CaretAt(i - 1).Top;
    }

    /// <summary>
    /// Each letter has a line to itself at this width. The rule against short last lines must not
    /// pull two together that do not fit.
    /// </summary>
    [Fact]
    public void LettersBelowEachOtherStayThere() =>
        Assert.Equal(3, Lay("WWi", _body with { Width = 12, LeavesNoWordAlone = true }).LineCount);

    /// <summary>
    /// 60 % of the body size would be smaller than 12, so it is raised to 12 and both widths agree.
    /// </summary>
    [Fact]
    public void NoTagMakesTextTooSmallToRead() =>
        Assert.Equal(Lay("<size=12>E003</size>").Size.Width, Lay("<size=60%>E003</size>").Size.Width);

    [Theory]
    [InlineData("One line", 21)]
    [InlineData("One<br>two", 42)]
    [InlineData("One word of 你好", 21)]
    [InlineData("<size=200%>Large</size> and small", 42)]
    [InlineData("مرحبا", 25)]
    public void LinesAreAsHighAsTheThemeSays(string markup, float height) =>
        Assert.Equal(height, Lay(markup, _body with { GoesByLetters = true }).Size.Height);

    [Theory]
    [InlineData("Most of them came in the first twenty seconds, while you were still looking for an example.\n\nOnce you had it, you spoke freely and extraordinarily well.")]
    [InlineData("ثلاثة أشخاص ووظيفة واحدة وأنت. تدرّب على أن تبقى واضحًا وودودًا حين تأتيك الأسئلة من كل جانب.")]
    [InlineData("我叫安娜，很高兴认识你。今天我们来练习面试，请先介绍一下你自己，然后说说你为什么想要这份工作。")]
    [InlineData("👩‍👩‍👧‍👦👍🏽e\u0301a\u0308o\u0302🇩🇪👩‍👩‍👧‍👦👍🏽e\u0301a\u0308o\u0302🇩🇪👩‍👩‍👧‍👦👍🏽e\u0301a\u0308o\u0302🇩🇪👩‍👩‍👧‍👦👍🏽e\u0301a\u0308o\u0302🇩🇪")]
    public void ColumnsShowEveryCharacterOnce(string text)
    {
        // A height of 55 holds two lines, whether they are 21 or 25 high, but not a third.
        var setting = _body with { Width = 90, Height = 55, Overflow = Overflow.Cut, GoesByLetters = true };
        var whole = RichText.Literal(text);
        // The places where a column may end: between whole characters as readers see them, or at
        // the end. A break inside a joined emoji or before a combining accent is not among them.
        var borders = StringInfo.ParseCombiningCharacters(text).Append(text.Length).ToHashSet();

        int shown = 0;
        for (int columns = 0; shown < text.Length; columns++)
        {
            // Stops the loop if a column takes nothing in and the count never grows.
            Assert.True(columns < 20);
            var column = new TextLayout(whole.From(shown), setting);
            Assert.InRange(column.LineCount, 1, 2);
            shown += column.FittingLength;
            Assert.Contains(shown, borders);
        }
        // The loop also ends when too much was counted; this rules that out.
        Assert.Equal(text.Length, shown);
    }

    [Fact]
    public void WhatIsLeftOutEndsWithDots()
    {
        var full = Lay("One line and\nanother");
        var cut = Lay("One line and\nanother", _body with { MaxLines = 1, Overflow = Overflow.Ellipsis });

        Assert.Equal(1, cut.LineCount);
        // The line break counts as fitting although nothing of it is seen: 12 characters and the
        // \n make 13.
        Assert.Equal("One line and\n".Length, cut.FittingLength);
        // The first line is the wider one, so the full width is its width, and the difference is
        // that of the dots.
        Assert.InRange(cut.Size.Width, full.Size.Width + 5, full.Size.Width + 15);
    }

    [Fact]
    public void AnItemWrapsBehindItsBullet()
    {
        var layout = Lay("•<indent=10%>one two three four</indent>", _body with { Width = 100 });

        Assert.Equal(0, layout.AreasOf(0, 1).Single().Left);
        // 10 % of the width of 100.
        Assert.Equal(10, layout.AreasOf(1, 2).Single().Left);
        int third = "•one two three".IndexOf("three", StringComparison.Ordinal);
        // The third word begins the second line, at the indent and not at 0. A caret has no width,
        // and its height is the line from 21 to 42.
        Assert.Equal(new SKRect(10, 21, 10, 42), layout.CaretAt(third));
    }

    [Theory]
    [InlineData("Office 🇩🇪 e\u0301 end")]
    [InlineData("abc אבג def")]
    [InlineData("مرحبا بالعالم")]
    public void AClickOnACharacterFindsIt(string text)
    {
        var layout = Lay(text, _body with { GoesByLetters = true });
        foreach (int index in StringInfo.ParseCombiningCharacters(text))
        {
            int end = index + StringInfo.GetNextTextElementLength(text, index);
            var area = Assert.Single(layout.AreasOf(index, end));
            Assert.True(area.Width > 1);
            int left = layout.IndexAt(new SKPoint(area.Left + 0.1f, 5));
            int right = layout.IndexAt(new SKPoint(area.Right - 0.1f, 5));
            // Just inside an edge the nearest caret place is that edge. In text from right to left
            // the left edge is the character's end, hence the smaller and the larger of both.
            Assert.Equal((index, end), (Math.Min(left, right), Math.Max(left, right)));
        }
    }

    [Fact]
    public void ANumberInArabicWordsStandsBetweenThemInAnEnglishSentence()
    {
        const string text = "He said اثنان 25 ثلاثة again";
        var layout = Lay(text);
        // The Arabic words run from right to left, so the first of them stands to the right of the
        // number and the second to the left.
        string[] fromLeft = ["He", "ثلاثة", "25", "اثنان", "again"];

        // Sorting by place leaves the list as it is only if the words already stand in this order.
        Assert.Equal(fromLeft, fromLeft.OrderBy(LeftOf));

        float LeftOf(string word)
        {
            int start = text.IndexOf(word, StringComparison.Ordinal);
            return layout.AreasOf(start, start + word.Length).Min(static area => area.Left);
        }
    }

    [Fact]
    public void ALinkIsFoundUnderItsLetters()
    {
        var layout = Lay("Read <link=\"terms\">these terms</link>.", _body with { Width = 60 });
        // "these terms" covers the characters 5 to 16. It breaks at this width, so there is one
        // area per line, and both have to lead to the link.
        var areas = layout.AreasOf(5, 16).ToList();

        Assert.Equal(2, areas.Count);
        Assert.All(areas, area => Assert.Equal("terms", layout.LinkAt(new SKPoint(area.MidX, area.MidY))));
        Assert.Null(layout.LinkAt(new SKPoint(2, 2)));
        Assert.Null(layout.LinkAt(new SKPoint(500, 500)));
    }

    [Fact]
    public void ThreadsDoNotDisturbEachOther()
    {
        string[] texts = ["Most of them came in the first twenty seconds", "تدرّب على أن تبقى واضحًا وودودًا", "请先介绍一下你自己"];
        var narrow = _body with { Width = 80 };
        var expected = texts.Select(text => Lay(text, narrow).Size).ToList();

        // The sizes expected were measured one after the other. Neighbouring numbers use different
        // scripts, so state shared between layouts would show up as a wrong size.
        Parallel.For(0, 2000, i => Assert.Equal(expected[i % 3], Lay(texts[i % 3], narrow).Size));
    }

    private static TextLayout Lay(string markup, TextSetting? setting = null) =>
        new(RichText.Parse(markup), setting ?? _body);
}

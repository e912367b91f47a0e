/*
 * Turns the pages of a document into a PDF in the language given to the constructor, as landscape
 * slides or A4 sheets. Write begins each page, keeps its canvas in _canvas for the drawing
 * methods, and ends the page before the next begins. The layout flows downwards: Draw sets a text,
 * paints it and returns its height, which callers add to their own position along with the gaps.
 * Where sizes must be known before anything is painted, Set is called by itself.
 */
using System.Text.RegularExpressions;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Typography;
using SkiaSharp;

namespace Mirevo.Documents.Making;

/// <summary>Sets documents in one language.</summary>
internal sealed partial class DocumentWriter(string language)
{
    private const float SlideWidth = 960;
    private const float SlideHeight = 540;
    private const float SlideMargin = 72;

    /// <summary>A4, in points.</summary>
    private const float SheetWidth = 595;
    private const float SheetHeight = 842;
    private const float SheetMargin = 64;

    /// <summary>
    /// Bars follow each other every 60 + 48 = 108 points. Under a heading 72 high they start at 72
    /// + 72 + 40 = 184, so a third bar ends at 460, and a fourth would end at 568, below the
    /// slide's 540.
    /// </summary>
    private const float BarHeight = 60;
    private const float BarGap = 48;
    /// <summary>
    /// Room kept free to the right of the longest bar for its figure.
    /// </summary>
    private const float BarEnd = 150;

    private static readonly SKColor _paper = SKColor.Parse("#E8F0F2");
    private static readonly SKColor _ink = SKColor.Parse("#0D222B");
    private static readonly SKColor _soft = SKColor.Parse("#3F5A65");
    private static readonly SKColor _strong = SKColor.Parse("#2A8A9E");
    private static readonly SKColor _pale = SKColor.Parse("#A9BFC6");

    private static readonly TypeStyle _opening = new(76, 88, Bold: true);
    private static readonly TypeStyle _heading = new(60, 72, Bold: true);
    private static readonly TypeStyle _point = new(44, 58);
    private static readonly TypeStyle _figure = new(44, 58, Bold: true);
    private static readonly TypeStyle _sheetTitle = new(22, 28, Bold: true);
    private static readonly TypeStyle _sheetHeading = new(12.5f, 17, Bold: true);
    private static readonly TypeStyle _sheetText = new(10.5f, 15.5f);

    /// <summary>
    /// Belongs to the page that Write has begun, so the drawing methods may run only between
    /// BeginPage and EndPage.
    /// </summary>
    private SKCanvas _canvas = null!;

    public void Write(DocumentSource source, string path)
    {
        // The first page's title names the whole document, so there must be at least one page, and
        // every title needs this language or the lookup throws.
        using var document = SKDocument.CreatePdf(path, new SKDocumentPdfMetadata { Title = source.Pages[0].Title[language], Creator = "Mirevo" });
        foreach (var page in source.Pages)
        {
            bool isSheet = page.Layout == PageLayout.Sheet;
            _canvas = document.BeginPage(isSheet ? SheetWidth : SlideWidth, isSheet ? SheetHeight : SlideHeight);
            if (isSheet)
                DrawSheet(page);
            else
                DrawSlide(page);
            document.EndPage();
        }
        document.Close();
    }

    private void DrawSheet(PageSource page)
    {
        _canvas.Clear(SKColors.White);
        float y = SheetMargin + Draw(page.Title[language], _sheetTitle, SheetMargin, SheetMargin, SheetWidth - 2 * SheetMargin, _ink) + 10;
        foreach (var paragraph in page.Points)
        {
            string text = paragraph[language];
            bool isHeading = text.StartsWith("# ", StringComparison.Ordinal);
            // A heading gets 8 above and 2 below, which ties it to the paragraph after it;
            // paragraphs get 6 below.
            y += isHeading ? 8 : 0;
            y += Draw(isHeading ? text[2..] : text, isHeading ? _sheetHeading : _sheetText, SheetMargin, y, SheetWidth - 2 * SheetMargin, _ink);
            y += isHeading ? 2 : 6;
        }
        // Checked once all is drawn, since only then is the height known. Text may run into the
        // upper half of the bottom margin, down to 842 - 32 = 810, and the gap after the last
        // paragraph counts too.
        if (y > SheetHeight - SheetMargin / 2)
            throw new InvalidOperationException($"\"{page.Title[language]}\" does not fit on its page.");
    }

    private void DrawSlide(PageSource page)
    {
        _canvas.Clear(_paper);
        const float Width = SlideWidth - 2 * SlideMargin;
        // A page with nothing but a title is set like a title page, whatever its layout says.
        if (page.Layout == PageLayout.Title || (page.Points.Count == 0 && page.Bars.Count == 0))
        {
            var title = Set(page.Title[language], _opening, Width);
            var below = page.Points.Select(point => Set(point[language], _point, Width)).ToList();
            // Centres the block. Each line below brings its own gap of 16, so the gaps add up
            // without one too many: a title of 88 and one line of 58 give (540 - 88 - 74) / 2 =
            // 189 above and as much below.
            float y = (SlideHeight - title.Size.Height - below.Sum(static line => line.Size.Height + 16)) / 2;
            title.Paint(_canvas, new SKPoint(SlideMargin, y), _ink);
            y += title.Size.Height + 16;
            foreach (var line in below)
            {
                line.Paint(_canvas, new SKPoint(SlideMargin, y), _soft);
                y += line.Size.Height + 16;
            }
            return;
        }
        float top = SlideMargin + Draw(page.Title[language], _heading, SlideMargin, SlideMargin, Width, _ink) + 40;
        if (page.Layout == PageLayout.Bars)
        {
            DrawBars(page, top);
            return;
        }
        foreach (var point in page.Points)
            top += Draw(point[language], _point, SlideMargin, top, Width, _ink) + 24;
    }

    private void DrawBars(PageSource page, float top)
    {
        // Labels are set before any is painted, because the widest decides where all bars begin.
        // Needs at least one bar, as Max throws on an empty list.
        var labels = page.Bars.Select(bar => Set(bar.Label[language], _point, SlideWidth / 2)).ToList();
        float left = SlideMargin + labels.Max(static label => label.Size.Width) + 36;
        // With a widest label of 200, bars begin at 72 + 200 + 36 = 308, and the longest may take
        // 960 - 72 - 150 - 308 = 430.
        float longest = SlideWidth - SlideMargin - BarEnd - left;
        float most = page.Bars.Max(static bar => bar.Value);
        using var paint = new SKPaint { IsAntialias = true };
        for (int i = 0; i < labels.Count; i++)
        {
            var bar = page.Bars[i];
            // The greatest value fills the whole length: of 20 and 50, the first gets 430 * 20 /
            // 50 = 172.
            float width = longest * bar.Value / most;
            labels[i].Paint(_canvas, new SKPoint(SlideMargin, top + (BarHeight - labels[i].Size.Height) / 2), _ink);
            // The last bar stands out, so the order in the source matters.
            paint.Color = i == labels.Count - 1 ? _strong : _pale;
            _canvas.DrawRoundRect(left, top, width, BarHeight, 8, 8, paint);
            Draw($"{bar.Value}", _figure, left + width + 24, top, BarEnd, _ink);
            top += BarHeight + BarGap;
        }
        // The loop has left top a whole gap of 48 below the last bar; 16 less puts the unit 32
        // below it.
        if (page.Unit.Count > 0)
            Draw(page.Unit[language], new TypeStyle(30, 40), left, top - 16, longest + BarEnd, _soft);
    }

    private TextLayout Set(string text, TypeStyle style, float width) => new(RichText.Parse(language == "fr" ? KeepMarks(text) : text), new TextSetting(style) { Width = width });

    /// <returns>How high the text is.</returns>
    private float Draw(string text, TypeStyle style, float x, float y, float width, SKColor colour)
    {
        var layout = Set(text, style, width);
        layout.Paint(_canvas, new SKPoint(x, y), colour);
        return layout.Size.Height;
    }

    /// <summary>French has a space before these marks, where no line may end.</summary>
    private static string KeepMarks(string text) => FrenchMarks().Replace(text, "\u00a0");

    /// <summary>
    /// Looks around the space without matching the mark itself, so that Replace changes the space
    /// alone.
    /// </summary>
    [GeneratedRegex(" (?=[?!:;»])|(?<=«) ")]
    private static partial Regex FrenchMarks();
}

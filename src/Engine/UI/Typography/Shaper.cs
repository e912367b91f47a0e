using Mirevo.Engine.UI.Theme;
using SkiaSharp;
using Topten.RichTextKit;

namespace Mirevo.Engine.UI.Typography;

/// <summary>Breaks text into lines of glyphs. Only this class and <see cref="Fonts"/> know the text library.</summary>
internal sealed class Shaper
{
    /// <summary>For a size of 1: icons stand on the baseline, and belong in the middle of the letters.</summary>
    private const float IconDrop = 0.14f;

    private readonly TextBlock _block = new() { FontMapper = Fonts.Shared, Alignment = TextAlignment.Left };

    /// <summary>Where each code point, as the library counts, begins in the text.</summary>
    private readonly List<int> _indices = [];
    private string _text = "";
    private int _start;

    /// <summary>Takes the text for the next lines, without line ends.</summary>
    /// <param name="start">Its position in the whole text, from which the runs count.</param>
    public void Load(RichText text, int start, TypeStyle type, bool rightToLeft)
    {
        _text = text.Plain;
        _start = start;
        _block.Clear();
        _block.BaseDirection = rightToLeft ? TextDirection.RTL : TextDirection.LTR;
        foreach (var span in text.Spans)
            _block.AddText(span.Text, new SpanFont(span.Style, type, Fonts.FamilyFor(rightToLeft)));
        _indices.Clear();
        _indices.Add(0);
        foreach (var rune in _text.EnumerateRunes())
            _indices.Add(_indices[^1] + rune.Utf16SequenceLength);
    }

    /// <summary>The runs of each line, in the order of the text. An empty text is one line without runs.</summary>
    /// <param name="oneLine">Ends the first line with "…" instead of wrapping it.</param>
    public IEnumerable<List<GlyphRun>> Break(float width, bool oneLine = false)
    {
        _block.MaxWidth = float.IsFinite(width) ? Math.Max(1, width) : null;
        _block.MaxLines = oneLine ? 1 : null;
        if (_block.Lines.Count == 0)
            yield return [];
        int level = 0;
        foreach (var line in _block.Lines)
        {
            var runs = new List<GlyphRun>();
            foreach (var run in line.Runs)
            {
                level = LevelOf(run, level);
                runs.Add(Copy(run, level, new SKPoint(run.XCoord, line.YCoord + line.BaseLine)));
            }
            yield return runs;
        }
    }

    private GlyphRun Copy(FontRun run, int level, SKPoint origin)
    {
        var style = (SpanFont)run.Style;
        bool isIcon = run.Typeface == Icons.Typeface;
        if (isIcon)
            origin.Y -= IconDrop * style.FontSize;
        return new GlyphRun
        {
            Style = style.Span,
            Font = new SKFont(run.Typeface, style.FontSize)
            {
                Subpixel = true,
                // More would pull letters to whole pixels, and words apart.
                Hinting = SKFontHinting.Slight,
                Embolden = !isIcon && style.FontWeight > run.Typeface.FontWeight,
            },
            Glyphs = run.Glyphs.ToArray(),
            Places = Array.ConvertAll(run.GlyphPositions.ToArray(), place => place - origin),
            Stops = StopsOf(run),
            Level = level,
            Width = run.Width,
            Hangs = run.RunKind == FontRunKind.TrailingWhitespace,
        };
    }

    private CaretStop[] StopsOf(FontRun run)
    {
        var (begin, end) = run.Direction == TextDirection.RTL ? (run.Width, 0f) : (0f, run.Width);
        if (run.RunKind == FontRunKind.Ellipsis)
            return [new CaretStop(_start + _text.Length, end)];
        var glyphs = run.Clusters.ToArray().ToHashSet();
        int start = _indices[run.Start];
        return CaretStop.Of(TextOf(run), _start + start, XOf, end);

        float? XOf(int index)
        {
            if (index == 0)
                return begin;
            int codePoint = _indices.BinarySearch(start + index);
            return glyphs.Contains(codePoint) ? run.RelativeCodePointXCoords[codePoint - run.Start] : null;
        }
    }

    /// <summary>
    /// How deep the run is nested: 1 for Arabic, 2 for what is in it. The library tells only directions; a number in
    /// Arabic words belongs to them, also where these stand in an English sentence.
    /// </summary>
    private int LevelOf(FontRun run, int before)
    {
        if (run.Direction == TextDirection.RTL)
            return 1;
        if (_block.BaseDirection == TextDirection.RTL)
            return 2;
        return before > 0 && run.RunKind == FontRunKind.Normal && IsNumber(run) ? 2 : 0;
    }

    private bool IsNumber(FontRun run)
    {
        bool hasDigits = false;
        foreach (char character in TextOf(run))
        {
            if (char.IsLetter(character))
                return false;
            hasDigits |= char.IsDigit(character);
        }
        return hasDigits;
    }

    private ReadOnlySpan<char> TextOf(FontRun run) => _text.AsSpan(_indices[run.Start].._indices[run.End]);

    /// <summary>What the library reads of a span, with the span itself.</summary>
    private sealed class SpanFont : Style
    {
        public SpanFont(SpanStyle span, TypeStyle type, string family)
        {
            Span = span;
            FontFamily = family;
            // No tag makes text too small to read.
            float smallest = Math.Min(type.Size, TypeStyle.Small.Size);
            FontSize = Math.Max(smallest, span.Size?.Of(type.Size) ?? type.Size);
            FontWeight = type.Bold || span.Bold ? 700 : 400;
            LetterSpacing = type.Tracking;
        }

        public SpanStyle Span { get; }
    }
}

using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Typography;

/// <summary>Sets a text in lines below each other, with indents, as far as the height goes.</summary>
internal sealed class Typesetter(RichText text, TextSetting setting)
{
    private const float LargestIndent = 0.8f;

    /// <summary>Between a bullet and its text, where the indent leaves no room for it.</summary>
    private const float BulletGap = 4;

    /// <summary>Of the width, for the last line.</summary>
    private const float LeastShare = 0.25f;

    /// <summary>The same where one word stands there alone.</summary>
    private const float LeastShareOfWord = 0.4f;

    private readonly Shaper _shaper = new();
    private readonly List<TextRow> _rows = [];
    private Piece _piece;
    private int _lineStart;

    /// <summary>Text with one indent. It hangs when it begins on the line of the piece before, which is a bullet.</summary>
    private readonly record struct Piece(RichText Text, int Start, float Indent, bool Hangs);

    private float Bottom => _rows.Count == 0 ? 0 : _rows[^1].Bottom;

    public List<TextRow> Set()
    {
        bool goesOn = true;
        for (int start = 0; goesOn && start <= text.Plain.Length;)
        {
            int end = text.Plain.IndexOf('\n', start);
            end = end < 0 ? text.Plain.Length : end;
            goesOn = SetParagraph(text.Part(start, end), start);
            start = end + 1;
            if (goesOn)
                _rows[^1].End = Math.Min(start, text.Plain.Length);
        }
        if (!goesOn && setting.Overflow == Overflow.Ellipsis)
            EndWithEllipsis();
        return _rows;
    }

    /// <returns>False when the room is used up.</returns>
    private bool SetParagraph(RichText paragraph, int start)
    {
        bool rightToLeft = (setting.GoesByLetters ? ReadingOrder.IsRightToLeft(paragraph.Plain) : null)
            ?? setting.RightToLeft;
        float outer = float.PositiveInfinity;
        foreach (var text in paragraph.SplitByIndent())
        {
            float indent = IndentOf(text);
            var piece = new Piece(text, start, indent, Hangs: indent > outer);
            if (piece.Hangs)
                piece = piece with { Indent = Math.Max(indent, _rows[^1].Extent + BulletGap) };
            if (!SetPiece(piece, rightToLeft))
                return false;
            start += text.Plain.Length;
            outer = indent;
        }
        return true;
    }

    private bool SetPiece(Piece piece, bool rightToLeft)
    {
        bool joins = piece.Hangs;
        foreach (var runs in Break(piece, rightToLeft))
        {
            int start = runs.Count == 0 ? piece.Start : runs[0].Start;
            var row = joins ? _rows[^1] : MakeRow(start, rightToLeft);
            row.Add(runs, piece.Indent);
            if (joins)
                row.SetHeight(setting.Style);
            else if (!TryAdd(row))
                return false;
            joins = false;
            (_piece, _lineStart) = (piece, start);
        }
        return true;
    }

    private List<List<GlyphRun>> Break(Piece piece, bool rightToLeft)
    {
        float width = setting.Width - piece.Indent;
        _shaper.Load(piece.Text, piece.Start, setting.Style, rightToLeft);
        List<List<GlyphRun>> lines = [.. _shaper.Break(width)];
        while (setting.LeavesNoWordAlone && lines.Count > 1 && IsTooShort(lines[^1], piece, width))
        {
            int start = lines[^2][0].Start;
            _shaper.Load(piece.Text.From(start - piece.Start), start, setting.Style, rightToLeft);
            List<List<GlyphRun>> better = [.. _shaper.Break(WidthOf(lines[^2]) - 1)];
            bool isShorter = WidthOf(better[0]) < WidthOf(lines[^2]); // A single letter has nothing to give.
            if (better.Count != 2 || !isShorter || WidthOf(better[0]) < WidthOf(better[1]))
                break;
            lines = [.. lines[..^2], .. better];
        }
        return lines;
    }

    private static bool IsTooShort(List<GlyphRun> line, Piece piece, float width)
    {
        bool isOneWord = !piece.Text.Plain.AsSpan(line[0].Start - piece.Start).Trim().Contains(' ');
        return WidthOf(line) < width * (isOneWord ? LeastShareOfWord : LeastShare);
    }

    private static float WidthOf(List<GlyphRun> line) => line.Where(static run => !run.Hangs).Sum(static run => run.Width);

    private TextRow MakeRow(int start, bool rightToLeft) => new()
    {
        Start = start,
        End = start,
        Top = Bottom,
        ReadsFromRight = rightToLeft,
        StandsRight = setting.RightToLeft,
    };

    private bool TryAdd(TextRow row)
    {
        row.SetHeight(setting.Style);
        bool isCut = setting.Overflow != Overflow.Show && _rows.Count > 0
            && (row.Bottom > setting.Height || _rows.Count == setting.MaxLines);
        if (!isCut)
            _rows.Add(row);
        return !isCut;
    }

    /// <summary>Sets the last line once more, with all that follows it in its piece.</summary>
    private void EndWithEllipsis()
    {
        var row = _rows[^1];
        var rest = _piece.Text.From(_lineStart - _piece.Start);
        bool endsPiece = row.End >= _piece.Start + _piece.Text.Plain.Length;
        if (endsPiece)
            rest = new RichText([.. rest.Spans, new TextSpan("…", rest.Spans.LastOrDefault().Style)]);
        row.Runs.RemoveAll(run => run.Start >= _lineStart);
        _shaper.Load(rest, _lineStart, setting.Style, row.ReadsFromRight);
        row.Add(_shaper.Break(setting.Width - _piece.Indent, oneLine: true).First(), _piece.Indent);
    }

    /// <summary>A part of an unknown width is taken from the screen's, so that it is not too little later.</summary>
    private float IndentOf(RichText piece)
    {
        float width = Math.Min(setting.Width, Metrics.ScreenWidth);
        return Math.Min(piece.Spans.FirstOrDefault().Style.Indent.Of(width), width * LargestIndent);
    }
}

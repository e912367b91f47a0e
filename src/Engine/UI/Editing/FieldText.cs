using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Typography;
using SkiaSharp;

namespace Mirevo.Engine.UI.Editing;

/// <summary>
/// How an edited text stands in its field: what of it is in sight, its caret and its selection. Points count from the
/// field's upper left corner.
/// </summary>
internal sealed class FieldText(TextEditor editor)
{
    public const float CaretWidth = 2;
    private const float PaddingAbove = 9.5f;

    private static readonly TypeStyle _type = TypeStyle.Body;

    private TextLayout _layout = new(RichText.Empty, new TextSetting(_type));
    private Content _content;
    private SKRect _room;
    private SKPoint _corner;

    /// <summary>Everything that the lines depend on.</summary>
    private readonly record struct Content(
        string Text, string Composition, int CompositionStart, SKRect Room, bool RightToLeft, TextKind Kind, bool HasLines);

    /// <summary>What the input method is composing at the caret, and its own caret in there.</summary>
    public (string Text, int Caret) Composition { get; set; } = ("", 0);

    /// <summary>The line with the caret reads from right to left.</summary>
    public bool IsRightToLeft => _layout.ReadsFromRightAt(editor.State.Caret);

    public SKRect Caret
    {
        get
        {
            var line = _layout.CaretAt(editor.State.Caret + Composition.Caret);
            line.Offset(_corner);
            // Between letters, and clear of the one that was typed last.
            float left = IsRightToLeft ? line.Left - CaretWidth : line.Left;
            return new SKRect(left, line.Top + 1, left + CaretWidth, line.Bottom - 1);
        }
    }

    /// <summary>The height of a field with room for so many lines.</summary>
    public static float HeightOf(int lines) => lines * _type.Line + 2 * PaddingAbove;

    /// <summary>Brings the lines up to date. If they changed, the caret is in sight.</summary>
    public void Update(float width, float height, bool rightToLeft)
    {
        _room = new SKRect(Metrics.FieldPadding, PaddingAbove, width - Metrics.FieldPadding, height - PaddingAbove);
        var content = new Content(
            editor.State.Text,
            Composition.Text,
            Composition.Text.Length > 0 ? editor.State.Caret : 0,
            _room,
            rightToLeft,
            editor.Kind,
            editor.HasLines);
        if (content == _content)
            return;
        _content = content;
        _layout = Lay(content);
        Reveal();
    }

    /// <summary>Brings the caret into sight.</summary>
    public void Reveal()
    {
        var caret = _layout.CaretAt(editor.State.Caret + Composition.Caret);
        ScrollTo(
            Scroll(_room.Left - _corner.X, caret.Left, caret.Left, _room.Width),
            Scroll(_room.Top - _corner.Y, caret.Top, caret.Bottom, _room.Height));
    }

    /// <returns>False when there is no more text in that direction.</returns>
    public bool ScrollBy(float way)
    {
        float before = _corner.Y;
        ScrollTo(_room.Left - _corner.X, _room.Top - _corner.Y + way);
        return _corner.Y != before;
    }

    /// <summary>Below the last line, the end of the text.</summary>
    public int IndexAt(Vector2 point) =>
        editor.HasLines && IsBelow(point.Y) ? editor.State.Text.Length : IndexAt(point.X, point.Y);

    /// <summary>The same place in the line above or below, or the end of the text there.</summary>
    public int IndexInNextLine(bool isAbove, float x)
    {
        var caret = Caret;
        float y = isAbove ? caret.Top - 2 : caret.Bottom + 2;
        if (y < _corner.Y)
            return 0;
        return IsBelow(y) ? editor.State.Text.Length : IndexAt(x, y);
    }

    /// <summary>The start or end of the caret's line.</summary>
    public int EdgeOfLine(bool isEnd) =>
        IndexAt(isEnd == IsRightToLeft ? float.MinValue : float.MaxValue, Caret.MidY);

    public void Paint(SKCanvas canvas, SKColor ink, bool isEdited, bool showsCaret)
    {
        using var paint = new SKPaint { Color = Palette.AccentSoft };
        canvas.Save();
        canvas.ClipRect(SKRect.Inflate(_room, CaretWidth, PaddingAbove / 2));
        if (isEdited)
        {
            foreach (var area in _layout.AreasOf(editor.State.Start, editor.State.End))
                canvas.DrawRect(area.Left + _corner.X, area.Top + _corner.Y, area.Width, area.Height, paint);
        }
        _layout.Paint(canvas, _corner, ink);
        paint.Color = Palette.Accent;
        if (showsCaret && editor.State.Anchor == editor.State.Caret)
            canvas.DrawRect(Caret, paint);
        canvas.Restore();
    }

    /// <summary>Moves what shows of a length as little as it takes to have a part in sight.</summary>
    private static float Scroll(float offset, float partStart, float partEnd, float room) =>
        Math.Max(partEnd - room, Math.Min(offset, partStart));

    private bool IsBelow(float y) => y > _corner.Y + _layout.Size.Height;

    private int IndexAt(float x, float y) =>
        Math.Min(_layout.IndexAt(new SKPoint(x - _corner.X, y - _corner.Y)), editor.State.Text.Length);

    private TextLayout Lay(Content content)
    {
        string text = content.Kind == TextKind.Password ? new string('•', content.Text.Length) : content.Text;
        var shown = new RichText(
        [
            new TextSpan(text[..content.CompositionStart], default),
            new TextSpan(content.Composition, new SpanStyle { Underlined = true }),
            new TextSpan(text[content.CompositionStart..], default),
        ]);
        var layout = new TextLayout(shown, new TextSetting(_type)
        {
            Width = content.HasLines ? _room.Width : float.PositiveInfinity,
            RightToLeft = content.RightToLeft,
            GoesByLetters = true,
        });
        layout.Widen(Math.Max(_room.Width, layout.Size.Width));
        return layout;
    }

    /// <summary>Shows the text from a point on, or the middle of a single line.</summary>
    private void ScrollTo(float left, float top)
    {
        var hidden = new SKSize(_layout.Size.Width - _room.Width, _layout.Size.Height - _room.Height);
        left = Math.Clamp(left, 0, Math.Max(0, hidden.Width));
        top = editor.HasLines ? Math.Clamp(top, 0, Math.Max(0, hidden.Height)) : hidden.Height / 2;
        _corner = new SKPoint(_room.Left - left, _room.Top - top);
    }
}

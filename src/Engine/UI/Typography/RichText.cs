using System.Text;

namespace Mirevo.Engine.UI.Typography;

/// <summary>Text as it is shown, without tags, and the style of each stretch of it.</summary>
public sealed class RichText
{
    public RichText(IEnumerable<TextSpan> spans)
    {
        Spans = [.. spans.Where(static span => span.Text.Length > 0)];
        Plain = string.Concat(Spans.Select(static span => span.Text));
    }

    public static RichText Empty { get; } = new([]);

    /// <summary>What is read; positions in a text count its characters.</summary>
    public string Plain { get; }

    public IReadOnlyList<TextSpan> Spans { get; }

    internal bool HasRelativeIndents => Spans.Any(static span => span.Style.Indent is { IsPart: true, Value: > 0 });

    /// <summary>A text of ours, in which tags work.</summary>
    public static RichText Parse(string markup) => new(Markup.Parse(Clean(markup)));

    /// <summary>A text of a learner or a model, shown as it is written.</summary>
    public static RichText Literal(string text) => new([new TextSpan(Clean(text), default)]);

    /// <summary>The rest from a position on, such as what did not fit into a column.</summary>
    public RichText From(int start) => Part(start, Plain.Length);

    public RichText Part(int start, int end)
    {
        var parts = new List<TextSpan>();
        int at = 0;
        foreach (var span in Spans)
        {
            int from = Math.Clamp(start - at, 0, span.Text.Length);
            int to = Math.Clamp(end - at, from, span.Text.Length);
            parts.Add(span with { Text = span.Text[from..to] });
            at += span.Text.Length;
        }
        return new RichText(parts);
    }

    /// <summary>Stretches of one indent each; white space stays with what it follows.</summary>
    public IEnumerable<RichText> SplitByIndent()
    {
        var piece = new List<TextSpan>();
        foreach (var span in Spans)
        {
            if (piece.Count > 0 && span.Style.Indent != piece[0].Style.Indent && !string.IsNullOrWhiteSpace(span.Text))
            {
                yield return new RichText(piece);
                piece.Clear();
            }
            piece.Add(span);
        }
        yield return new RichText(piece);
    }

    /// <summary>Line ends and tabs become one character, and broken characters the sign for it.</summary>
    private static string Clean(string text)
    {
        text = text.ReplaceLineEndings("\n").Replace('\t', ' ');
        return text.AsSpan().ContainsAnyInRange('\uD800', '\uDFFF')
            ? Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(text))
            : text;
    }
}

using System.Globalization;
using System.Reflection;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Typography;

/// <summary>
/// Reads the tags of our texts: b, u, color=#RRGGBB (or a name, or #RRGGBB alone), size=60% or 18, indent=5% or 20,
/// link="..." and br. Whatever else stands between angle brackets is text.
/// </summary>
internal static class Markup
{
    /// <summary>Deeper than any text needs; tags below show as text.</summary>
    private const int MaxDepth = 32;

    /// <summary>What texts mark as highlighted; the theme decides how that looks.</summary>
    private const string Highlight = "#FF9416";

    /// <summary>
    /// What stands before an indent in the lists of our texts, and the icon for it. Everywhere else these characters are
    /// Chinese.
    /// </summary>
    private static readonly (string Sign, string Icon)[] _listSigns = [("\u9998", "add"), ("\u9999", "remove")];

    private static readonly string[] _names = ["b", "u", "color", "size", "indent", "link"];

    private readonly record struct Tag(string Name, string Value);

    public static IEnumerable<TextSpan> Parse(string markup)
    {
        markup = PutListSigns(markup);
        var open = new List<Tag>();
        var style = default(SpanStyle);
        int shown = 0;
        for (int at = markup.IndexOf('<'); at >= 0; at = markup.IndexOf('<', at + 1))
        {
            int end = markup.IndexOfAny(['<', '>'], at + 1);
            if (end < 0)
                break;
            if (markup[end] == '<' || !TryTake(markup[(at + 1)..end], open, out bool isBreak))
                continue;
            yield return new TextSpan(markup[shown..at] + (isBreak ? "\n" : ""), style);
            style = open.Aggregate(default(SpanStyle), static (outer, tag) => Apply(outer, tag) ?? outer);
            shown = end + 1;
        }
        yield return new TextSpan(markup[shown..], style);
    }

    private static string PutListSigns(string markup)
    {
        const string item = "</color><indent=";
        foreach (var (sign, icon) in _listSigns)
            markup = markup.Replace(sign + item, Icons.CharacterOf(icon) + item);
        return markup;
    }

    /// <summary>Opens or closes what the tag says; false when it is none of ours.</summary>
    private static bool TryTake(string inner, List<Tag> open, out bool isBreak)
    {
        isBreak = inner.TrimEnd(' ', '/').Equals("br", StringComparison.OrdinalIgnoreCase);
        if (isBreak)
            return true;
        if (inner.StartsWith('/'))
        {
            string name = inner[1..].ToLowerInvariant();
            int last = open.FindLastIndex(tag => tag.Name == name);
            if (last >= 0)
                open.RemoveAt(last);
            return _names.Contains(name);
        }
        var opened = Read(inner);
        if (open.Count == MaxDepth || Apply(default, opened) is null)
            return false;
        open.Add(opened);
        return true;
    }

    private static Tag Read(string inner)
    {
        if (inner.StartsWith('#'))
            return new Tag("color", inner);
        int equals = inner.IndexOf('=');
        return equals < 0
            ? new Tag(inner.ToLowerInvariant(), "")
            : new Tag(inner[..equals].ToLowerInvariant(), inner[(equals + 1)..].Trim('"', '\''));
    }

    /// <returns>The style inside the tag, or null when there is no such tag or its value makes no sense.</returns>
    private static SpanStyle? Apply(SpanStyle style, Tag tag) => tag.Name switch
    {
        "b" => style with { Bold = true },
        "u" => style with { Underlined = true },
        "color" when ReadColour(tag.Value) is { } colour => style with { Colour = colour },
        "size" when ReadLength(tag.Value) is { } size => style with { Size = size },
        "indent" when ReadLength(tag.Value) is { } indent => style with { Indent = indent },
        "link" when tag.Value.Length > 0 => style with { Link = tag.Value },
        _ => null,
    };

    private static SKColor? ReadColour(string value)
    {
        if (value.Equals(Highlight, StringComparison.OrdinalIgnoreCase))
            return Palette.Accent;
        if (value.StartsWith('#'))
            return SKColor.TryParse(value, out var colour) ? colour : null;
        var named = typeof(SKColors).GetField(value, BindingFlags.Public | BindingFlags.Static | BindingFlags.IgnoreCase);
        return (SKColor?)named?.GetValue(null);
    }

    private static TextLength? ReadLength(string value)
    {
        bool isPart = value.EndsWith('%');
        bool isNumber = float.TryParse(
            value.TrimEnd('%'), NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out float number);
        return isNumber && number is > 0 and <= 500 ? new TextLength(isPart ? number / 100 : number, isPart) : null;
    }
}

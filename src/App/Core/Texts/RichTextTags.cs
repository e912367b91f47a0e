namespace Mirevo.Core.Texts;

/// <summary>Short tags of the authored texts, and the markup that they stand for.</summary>
internal static class RichTextTags
{
    // The order counts: a replacement goes over the whole text before the next one.
    private static readonly (string Tag, string Markup)[] _tags =
    [
        ("<pr>", "<color=#FF9416>"),
        ("</pr>", "</color>"),
        ("<li>", "<color=#FF9416>\u2022</color><indent=5%>"),
        ("<lii>", "<indent=5%>\u2022<indent=10%>"),
        ("</li>", "</indent>"),
        ("</lii>", "</indent></indent>"),
        ("<li->", "<color=#FF9416>\u9999</color><indent=5%>"),
        ("<li+>", "<color=#FF9416>\u9998</color><indent=5%>"),
        ("<bi>", "\u2022<indent=5%>"),
        ("<bii>", "<indent=5%>\u2022<indent=10%>"),
        ("</bi>", "</indent>"),
        ("</bii>", "</indent></indent>"),
    ];

    public static string Apply(string text)
    {
        if (!text.Contains('<'))
            return text;
        foreach (var (tag, markup) in _tags)
            text = text.Replace(tag, markup);
        return text;
    }
}

namespace Mirevo.Documents.Making;

/// <summary>What a document says, in each language.</summary>
/// <param name="Target">Where it goes in the content, without language and ending.</param>
internal sealed record DocumentSource(string Target, IReadOnlyList<PageSource> Pages);

internal sealed record PageSource(PageLayout Layout, Dictionary<string, string> Title)
{
    /// <summary>Lines of a slide, or paragraphs of a sheet; those that begin with "# " are headings.</summary>
    public IReadOnlyList<Dictionary<string, string>> Points { get; init; } = [];

    public IReadOnlyList<Bar> Bars { get; init; } = [];

    /// <summary>What the bars count.</summary>
    public Dictionary<string, string> Unit { get; init; } = [];
}

internal sealed record Bar(Dictionary<string, string> Label, float Value);

internal enum PageLayout
{
    Title,
    Points,
    Bars,

    /// <summary>A page of paper, to be read.</summary>
    Sheet,
}

using System.Text.RegularExpressions;

namespace Mirevo.Journal;

/// <summary>
/// An article: a header and a text. Paragraphs that begin with a bold word, such as "&lt;b&gt;Task&lt;/b&gt; What was yours to
/// do?", stand below each other like a table.
/// </summary>
public sealed partial class JournalArticleUI : BoxComponent
{
    /// <summary>Room for the longest label of a table, in reference pixels.</summary>
    private const float LongestLabel = 132;

    private Text _header = null!;
    private Column _text = null!;

    public void Populate(string headerText, string bodyText)
    {
        _header.Value = headerText;
        Scenegraph.DestroyImmediateChildren(_text.Object);
        var labels = new List<Text>();
        bool wasRow = false;
        foreach (string paragraph in bodyText.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var row = LabelledRow().Match(paragraph);
            if (row.Success || wasRow)
                _text.AddDivider();
            if (row.Success)
                labels.Add(AddRow(row.Groups["label"].Value, row.Groups["text"].Value));
            else
                _text.AddColumn(padding: new Edges(0, wasRow ? Space.Small : 0, 0, Space.Small)).AddText(paragraph);
            wasRow = row.Success;
        }
        if (wasRow)
            _text.AddDivider();
        float width = Math.Min(LongestLabel, labels.Select(static label => label.ContentWidth).DefaultIfEmpty().Max());
        foreach (var label in labels)
            label.Sized(MathF.Ceiling(width));
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Small;
        _header = this.AddText("", TypeStyle.Title);
        _text = this.AddColumn();
    }

    private Text AddRow(string label, string text)
    {
        var row = _text.AddRow(Space.Large);
        row.Padding = new Edges(0, Space.Small);
        var name = row.AddText(label, TypeStyle.Label);
        row.AddText(text, colour: Palette.TextSoft).Grow();
        return name;
    }

    [GeneratedRegex("^<b>(?<label>[^<]+)</b>:? +(?<text>.+)$")]
    private static partial Regex LabelledRow();
}

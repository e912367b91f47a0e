namespace Mirevo.Analysis.Panels;

/// <summary>A page of cards that belong together, with the name of their group.</summary>
public sealed class AnalysisReviewPageUI : BoxComponent
{
    private const int Columns = 3;

    /// <summary>Of which two lines fit on the page. A single line is as high as its texts want it.</summary>
    private const float CardHeight = 188;

    private Text _title = null!;
    private Text _reason = null!;

    public string ID { get; private set; } = "";

    /// <summary>Holds the cards.</summary>
    public Grid Cards { get; private set; } = null!;

    /// <summary>It tells the learner something about their answer, or will.</summary>
    public bool HasResult { get; set; }

    public int PanelCount => Cards.Object.Children.Count;

    /// <param name="localisationID">The term of the group's name.</param>
    public void SetupPage(string id, string localisationID)
    {
        ID = id;
        _title.Value = Localisation.GetText(localisationID);
    }

    /// <summary>Says why cards are missing.</summary>
    public void Explain(string text)
    {
        HasResult = true;
        _reason.Value = text;
        _reason.Object.ActiveSelf = true;
    }

    /// <summary>Two or four cards stand in two columns.</summary>
    public void UpdateGridLayout()
    {
        Cards.Columns = PanelCount is 2 or 4 ? 2 : Columns;
        Cards.Object.ActiveSelf = PanelCount > 0;
        foreach (var card in Cards.Object.Children)
            card.Box().Height = PanelCount > Cards.Columns ? CardHeight : null;
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Small;
        _title = this.AddText("", TypeStyle.Heading);
        _reason = this.AddText("");
        _reason.Object.ActiveSelf = false;
        Cards = this.AddGrid(Columns, Metrics.Gutter);
    }
}

using Mirevo.Activities;

namespace Mirevo.Selection;

/// <summary>Which panel is shown, and where it leads.</summary>
/// <param name="PreviousPanel">None without a way back.</param>
/// <param name="SeriesID">Whose modules are shown; empty for all.</param>
public sealed record SelectorData(PanelType PanelType, PanelType NextPanel, PanelType PreviousPanel, string SeriesID = "") : ActivityData
{
    /// <summary>Each series remembers its own page.</summary>
    public string PageID => $"{PanelType}{SeriesID}";

    public override bool IsValid() => PanelType != PanelType.Modules || SeriesID.Length > 0;
}

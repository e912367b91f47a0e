using Mirevo.StepGraph.Activities;

namespace Mirevo.Selection;

/// <summary>Which panel is shown, and where it leads.</summary>
/// <param name="PreviousPanel">None without a way back.</param>
/// <param name="SeriesID">The series whose modules are shown, empty for all, or the simulator that has variants.</param>
public sealed record SelectorData(PanelType PanelType, PanelType NextPanel, PanelType PreviousPanel, string SeriesID = "") : ActivityData
{
    /// <summary>Each series remembers its own page.</summary>
    public string PageID => $"{PanelType}{SeriesID}";

    public override bool IsValid() => PanelType is not (PanelType.Modules or PanelType.Customisations) || SeriesID.Length > 0;
}

using Mirevo.Selection.Panels;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the modules of a series, or all of them.</summary>
public sealed class ModuleSelectorHandler : UnitSelectorHandler<ModuleSelectionUI>
{
    protected override IReadOnlyList<IOffer?> FindOffers() => UnitOffers.GetModules(Data.SeriesID);

    protected override (string Title, string Description) GetHeading() =>
        (UnitOffers.GetTitle(Data.SeriesID), UnitOffers.GetDescription(Offers.Count));

    /// <summary>A device can be set up for a simulator, which is played in one of its variants.</summary>
    protected override PanelType GetNextPanel(UnitOffer offer) =>
        offer is { Unit.Type: UnitType.Simulator, Assignment: null } ? PanelType.Customisations : Data.NextPanel;
}

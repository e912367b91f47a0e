using Mirevo.Selection.Panels;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the simulators that are open to the learner.</summary>
public sealed class SimulatorSelectorHandler : UnitSelectorHandler<ModuleSelectionUI>
{
    private const string Terms = "dialog/content/simulators";

    protected override IReadOnlyList<IOffer?> FindOffers() => UnitOffers.GetUnits(UnitType.Simulator, checkLocked: true);

    protected override (string Title, string Description) GetHeading() =>
        (Localisation.GetText($"{Terms}/title"), Describe(Localisation.GetText($"{Terms}/description")));
}

using Mirevo.Selection.Cards;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection;

/// <summary>Something that the learner should have, and that this version of the application does not know.</summary>
public sealed record UnknownOffer : IOffer
{
    public UnitInfo? Unit => null;

    public UnitDescription Describe() => new()
    {
        Title = Localisation.GetText("unknownContent/title"),
        Description = Localisation.GetText("unknownContent/text"),
    };

    public UnitState GetState() => new(StatusUI.Status.Unknown);
}

using Mirevo.StepGraph;

namespace Mirevo.Sessions.Customisations.Steps;

/// <summary>Lets the unit play as its customisation says: the one that was chosen, or one that the author names.</summary>
public sealed class CustomisationLoaderNode : StepNode
{
    public bool OverrideCurrentCustomisation { get; set; }

    public string OverrideCustomisationID { get; set; } = "";

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiateSequence<GetCurrentUniqueUnitCustomisation>().CustomisationID =
            OverrideCurrentCustomisation ? OverrideCustomisationID : "";
    }
}

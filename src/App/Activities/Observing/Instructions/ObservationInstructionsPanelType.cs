namespace Mirevo.Activities.Observing.Instructions;

public enum ObservationInstructionsPanelType
{
    None,

    /// <summary>The learner pulls both triggers once.</summary>
    VrTutorial,
    Rules,
}

/// <summary>Ends the terms of rules that tell what to press.</summary>
public enum ObservationInstructionsPanelPlatform
{
    Vr,
    Desktop,
    Mobile,
    All,
}

namespace Mirevo.Selection;

/// <summary>The panels of the main menu.</summary>
public enum PanelType
{
    /// <summary>As a request, whichever panel comes first.</summary>
    None,
    Categories,

    /// <summary>Groups of modules.</summary>
    Series,

    /// <summary>The modules of a series.</summary>
    Modules,
    Courses,

    /// <summary>The units of a course.</summary>
    Units,
    Exercises,
    Simulators,
    Checkpoints,
    AvatarSelection,

    /// <summary>All modules at once.</summary>
    ModulesFlat,

    /// <summary>What the learner's class has to do.</summary>
    ClassView,

    /// <summary>Units that somebody prepared for the learner.</summary>
    CustomisedUnits,

    /// <summary>The variants of a simulator.</summary>
    Customisations,
    OutfitSelection,
}

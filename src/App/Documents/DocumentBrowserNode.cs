using Mirevo.Sessions.Customisations;
using Mirevo.StepGraph;

namespace Mirevo.Documents;

/// <summary>The learner chooses one of their own documents to present.</summary>
public sealed class DocumentBrowserNode : StepNode
{
    /// <summary>Above the texts; empty for the usual ones.</summary>
    public string LocalisationID { get; set; } = "";

    /// <summary>Only documents that the customisation lists may be chosen.</summary>
    public bool ReadFromCustomisation { get; set; }

    /// <summary>The customisation's value with their ids.</summary>
    public string DocumentIdsCustomisationKey { get; set; } = "";

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<DocumentBrowserSequence>("DocumentBrowser") is not { } sequence)
            return;
        (sequence.LocalisationID, sequence.ReadFromCustomisation) = (LocalisationID, ReadFromCustomisation);
        if (ReadFromCustomisation && DocumentIdsCustomisationKey.Length > 0)
            sequence.DocumentIds = CustomisationsStorage.Current.GetCurrentCustomisationValue<string[]>(DocumentIdsCustomisationKey) ?? [];
    }
}

public sealed class DocumentBrowserTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<DocumentBrowserSequence>();
}

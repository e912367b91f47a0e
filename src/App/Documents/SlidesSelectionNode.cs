using Mirevo.StepGraph;

namespace Mirevo.Documents;

/// <summary>The learner chooses slides of the unit or their own, or goes on without any.</summary>
public sealed class SlidesSelectionNode : StepNode
{
    /// <summary>Above the texts.</summary>
    public string LocalisationID { get; set; } = "";

    public override IEnumerable<string> Terms => [$"{LocalisationID}/browser/title", $"{LocalisationID}/preview/title", $"{LocalisationID}/upload/title"];

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiateSequenceFromBank<SlidesSelectionSequence>("PresentationSlidesSelection")?.LocalisationID = LocalisationID;
    }
}

public sealed class PresentationSlidesSelectionTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<SlidesSelectionSequence>();
}

using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Chooses between variants of a unit.</summary>
public sealed class UserSegmentationSelectionTemplate : StepTemplate
{
    /// <summary>The agreement by which learners take part.</summary>
    public string AgreementKey { get; set; } = "";

    /// <summary>The first one is for those who do not.</summary>
    public List<string> SegmentIDs { get; set; } = [];

    public override void Build(SceneObject root) =>
        root.Add(new UserSegmentationSelectionSequence(AgreementKey, SegmentIDs));
}

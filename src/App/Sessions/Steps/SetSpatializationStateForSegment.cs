using System.Collections;
using Mirevo.StepGraph;
using Mirevo.Voice.Surroundings;

namespace Mirevo.Sessions.Steps;

/// <summary>For one variant of the unit, sounds no longer come from their places.</summary>
public sealed class SetSpatializationStateForSegment(string overrideForSegment) : Sequence
{
    protected override IEnumerator TimelineCR()
    {
        if (ScenarioManager.Instance?.CurrentSession?.SegmentationGroup == overrideForSegment)
            AudioSpatialization.Override = true;
        yield return null;
    }
}

/// <summary>Lets learners of one variant hear everything alike in both ears.</summary>
public sealed class SetSpatializationStateForSegmentTemplate : StepTemplate
{
    /// <summary>The variant, as <see cref="UserSegmentationSelectionTemplate"/> names it.</summary>
    public string OverrideForSegment { get; set; } = "";

    public override void Build(SceneObject root) => root.Add(new SetSpatializationStateForSegment(OverrideForSegment));
}

using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>A panel with a text to read.</summary>
public sealed class MessageTemplate : StepTemplate
{
    /// <summary>The terms "title" and "text" below this one are shown.</summary>
    public string Term { get; set; } = "";

    /// <summary>On where something worth seeing again comes before.</summary>
    public bool AllowBack { get; set; }

    /// <summary>Seconds for which it stands at the edge while the unit goes on; 0 for a panel that waits for the learner.</summary>
    public float PassesAfter { get; set; }

    /// <summary>Reference pixels.</summary>
    public float Width { get; set; } = 400;

    public override IEnumerable<string> Terms => [$"{Term}/text"];

    public override void Build(SceneObject root) => root.Add(new MessageSequence(Term, AllowBack, Width) { PassesAfter = PassesAfter });
}

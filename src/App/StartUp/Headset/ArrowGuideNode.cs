using Mirevo.StepGraph;

namespace Mirevo.StartUp.Headset;

/// <summary>Lets learners with a headset look around until they have found somebody or something.</summary>
public sealed class ArrowGuideNode : StepNode
{
    /// <summary>A script target, such as somebody's name.</summary>
    public string Target { get; set; } = "";

    /// <summary>Seconds after which it goes on all the same.</summary>
    public float Timeout { get; set; } = 20;

    /// <summary>Then leads them to <see cref="LookBackTarget"/>.</summary>
    public bool LookBack { get; set; }

    public string LookBackTarget { get; set; } = "";

    /// <summary>Above the terms "text", "complete" and "textBack".</summary>
    public string LocalisationID { get; set; } = "";

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<ArrowGuideSequence>("ArrowGuide") is not { } guide)
            return;
        (guide.Target, guide.Timeout, guide.LocalisationID) = (Target, Timeout, LocalisationID);
        (guide.LookBack, guide.LookBackTarget) = (LookBack, LookBackTarget);
    }
}

/// <summary>An arrow that leads the learner's eyes.</summary>
public sealed class ArrowGuideTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<ArrowGuideSequence>();
}

using Mirevo.StepGraph;

namespace Mirevo.Activities.Observing.Instructions;

/// <summary>Tells the learner what to watch out for, and how flags are raised.</summary>
public sealed class ObservationInstructionsNode : StepNode
{
    public ObservationData? ObservationData { get; set; }

    /// <summary>The term above those of the rules.</summary>
    public string TranslationID { get; set; } = "";

    /// <summary>Learners with a headset try the triggers again, although they know them.</summary>
    public bool ForcePlayVrTutorial { get; set; }

    public override IEnumerable<string> Terms =>
        new[] { "title", "listenTo", "choices" }.Select(part => $"{TranslationID}/{part}");

    public override IEnumerable<string> Problems => ObservationData?.Rounds.Count > 0 ? [] : ["it has no round"];

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<ObservationInstructionsSequence>("ObservationInstructions") is not { } sequence)
            return;
        sequence.ObservationData = ObservationData!;
        sequence.TranslationID = TranslationID;
        sequence.ForcePlayVrTutorial = ForcePlayVrTutorial;
    }
}

using Mirevo.StepGraph;

namespace Mirevo.Activities.VoiceTutorial;

/// <summary>Looks whether the learner can be heard, and lets them try it with a phrase.</summary>
public sealed class VoiceTutorialTemplate : StepTemplate
{
    /// <summary>The term of the phrase to say.</summary>
    public string Phrase { get; set; } = "";

    /// <summary>Shows the page of checks as if one had failed.</summary>
    public bool FailForTesting { get; set; }

    public override IEnumerable<string> Terms => [Phrase];

    public override void Build(SceneObject root) => root.Add(new VoiceTutorialSequence
    {
        Phrase = Phrase,
        FailForTesting = FailForTesting,
        VoiceUI = VoiceTutorialUI.AddTo(root.Box()),
    });
}

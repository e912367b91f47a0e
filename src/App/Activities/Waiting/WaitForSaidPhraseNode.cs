using Mirevo.StepGraph;

namespace Mirevo.Activities.Waiting;

/// <summary>Goes on once the learner has said one of some words, such as a greeting.</summary>
public sealed class WaitForSaidPhraseNode : StepNode
{
    private const string SEQUENCE_NAME = "WaitForSaidPhrase";

    /// <summary>The terms "header", "text", "button" and "phrase" lie below it.</summary>
    public string ID { get; set; } = "";

    /// <summary>Whatever they say will do.</summary>
    public bool MatchAnyWord { get; set; }

    public override IEnumerable<string> Outputs => [.. base.Outputs, WaitForSaidPhraseSequence.SkipPort];

    public override IEnumerable<string> Terms => MatchAnyWord ? [$"{ID}/button"] : [$"{ID}/button", $"{ID}/phrase"];

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<WaitForSaidPhraseSequence>(SEQUENCE_NAME) is { } sequence)
            (sequence.ID, sequence.MatchAnyWord) = (ID, MatchAnyWord);
    }
}

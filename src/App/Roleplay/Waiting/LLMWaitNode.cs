using Mirevo.LanguageModel.Steps;

namespace Mirevo.Roleplay.Waiting;

/// <summary>Waits for an answer of the language model, whatever becomes of it.</summary>
public sealed class LLMWaitNode : LLMNode
{
    public LLMWaitConfig LlmWaitConfig { get; set; } = new();

    public override void OnEnter()
    {
        base.OnEnter();
        var sequence = InstantiateSequence<LLMWaitSequence>();
        (sequence.Config, sequence.FindStatus) = (LlmWaitConfig, FindStatus);
    }
}

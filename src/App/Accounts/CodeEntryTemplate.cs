using Mirevo.StepGraph;

namespace Mirevo.Accounts;

/// <summary>The screen on which learners sign in with their code.</summary>
public sealed class CodeEntryTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<CodeEntrySequence>();
}

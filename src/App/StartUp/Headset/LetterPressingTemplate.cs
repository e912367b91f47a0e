using Mirevo.StepGraph;

namespace Mirevo.StartUp.Headset;

/// <summary>Learners touch the letters of a word, or without a headset see their body raise a hand.</summary>
public sealed class LetterPressingTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<LetterPressingSequence>();
}

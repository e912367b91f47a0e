using Mirevo.StepGraph;

namespace Mirevo.StartUp;

/// <summary>Explains the controllers to learners with a headset.</summary>
public sealed class ControllerTutorialNode : StepNode
{
    public override void OnEnter()
    {
        base.OnEnter();
        InstantiateSequenceFromBank<ControllerTutorialSequence>("ControllerTutorial");
    }
}

/*
 * Starts the checkpoint sequence, or leaves through "exit" without asking when the launch settings
 * have all checkpoints played.
 */
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.Selection.Steps;

/// <summary>Lets the learner choose where the unit goes on.</summary>
public sealed class CheckpointSelectionNode : StepNode
{
    public bool ShowCloseButton { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        if (ScenarioManager.Instance?.LaunchSettings is { PlayAllCheckpoints: true })
            OnExit("exit");
        else
            InstantiateSequence<CheckpointSelectionSequence>().ShowCloseButton = ShowCloseButton;
    }
}

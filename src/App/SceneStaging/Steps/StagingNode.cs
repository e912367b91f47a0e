using Mirevo.SceneStaging.Environments;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Brings the learner to a room with people in it. Where all is as it should be, the next step follows at once.</summary>
public sealed class StagingNode : StepNode
{
    public Staging Staging { get; set; } = new();

    public override void OnEnter()
    {
        base.OnEnter();
        if (EnvironmentManager.Instance?.IsSameStaging(Staging) == true && !Staging.AlwaysTriggered)
        {
            OnExit("exit");
            return;
        }
        InstantiateSequenceFromBank<ChangeStagingSequence>("Staging")?.Staging = Staging;
    }
}

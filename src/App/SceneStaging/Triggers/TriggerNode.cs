using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Triggers;

/// <summary>Makes things happen in the scene, one after the other, and goes on at once.</summary>
public sealed class TriggerNode : StepNode
{
    public List<Trigger> Triggers { get; set; } = [];

    public override void OnEnter()
    {
        base.OnEnter();
        foreach (var trigger in Triggers)
            TriggerManager.InitTrigger(trigger);
        OnExit("exit");
    }
}

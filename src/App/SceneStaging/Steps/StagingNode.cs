using Mirevo.SceneStaging.Environments;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Brings the learner to a room with people in it. Where all is as it should be, the next step follows at once.</summary>
public sealed class StagingNode : StepNode
{
    public Staging Staging { get; set; } = new();

    /// <summary>What hides the change.</summary>
    public TransitionEffect TransitionFX { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        if (EnvironmentManager.Instance?.IsSameStaging(Staging) == true && !Staging.AlwaysTriggered)
        {
            OnExit("exit");
            return;
        }
        if (InstantiateSequenceFromBank<ChangeStagingSequence>("Staging") is not { } sequence)
            return;
        sequence.Staging = Staging;
        if (TransitionFX == TransitionEffect.Teleport)
            sequence.TransitionFX = sequence.Object.Add<TeleportTransitionFX>();
    }
}

public enum TransitionEffect
{
    /// <summary>The screen fades.</summary>
    FadeOut,

    /// <summary>Light closes around the learner, who comes out of it elsewhere.</summary>
    Teleport,
}

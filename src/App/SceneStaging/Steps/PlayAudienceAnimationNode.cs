using Mirevo.Avatars;
using Mirevo.People;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Lets the whole audience do something, such as clapping, and goes on at once, also if there is none.</summary>
public sealed class PlayAudienceAnimationNode : StepNode
{
    public string AnimationTag { get; set; } = "";

    public Stances Stance { get; set; } = Stances.Neutral;

    /// <summary>Everybody is as fast as they like, between the two speeds; otherwise all have a speed of 1.</summary>
    public bool RandomSpeed { get; set; }

    public float MinSpeed { get; set; } = 1;

    public float MaxSpeed { get; set; } = 1;

    public override void OnEnter()
    {
        base.OnEnter();
        if (AvatarManager.Instance?.CurrentLODAvatarSetup is not { } audience)
            MVLogger.Log("LODAvatarSetup not found", LogClassification.Error);
        else
            audience.GetAvatarActionComponent()?.GroupAnimation(AnimationTag, Stance, MinSpeed, MaxSpeed, RandomSpeed);
        OnExit("exit");
    }
}

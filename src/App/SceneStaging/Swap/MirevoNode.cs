using Mirevo.SceneStaging.Rig;
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Swap;

/// <summary>Lets the learner see out of somebody else, or brings them back into their own body.</summary>
public sealed class MirevoNode : StepNode
{
    public bool SwitchBackToUser { get; set; }

    /// <summary>Name of a character; may hold placeholders.</summary>
    public string AvatarToEmbody { get; set; } = "";

    public PlayerRig.PoVMode PoVMode { get; set; }

    /// <summary>Also for learners who do without their voice.</summary>
    public bool BypassVoiceAlternateInput { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<MirevoSequence>("Mirevo") is not { } swap)
            return;
        (swap.SwitchBackToUser, swap.AvatarToEmbody) = (SwitchBackToUser, AvatarToEmbody);
        (swap.PoVMode, swap.BypassVoiceAlternateInput) = (PoVMode, BypassVoiceAlternateInput);
    }
}

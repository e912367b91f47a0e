namespace Mirevo.SceneStaging.Rig;

/// <summary>Owns the learner's rig.</summary>
public sealed class PlayerRigManager : Singleton<PlayerRigManager>
{
    public PlayerRig? ActiveRig { get; private set; }

    /// <summary>The hands that learners without a body have; they need a headset.</summary>
    public void ShowDefaultHands(bool state)
    {
    }
}

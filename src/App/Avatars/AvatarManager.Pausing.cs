using Mirevo.SceneStaging.Rig;

namespace Mirevo.Avatars;

/// <content>What a pause does to the learner's own body and hands.</content>
public sealed partial class AvatarManager : IPausable
{
    private Avatar? _hiddenByPause;
    private bool _showedHands;

    /// <summary>With a headset the learner gets plain hands to point with.</summary>
    public void OnHardPauseStateChange(bool state)
    {
        if (state)
            _hiddenByPause = GetCurrentlyEmbodiedAvatar() is { IsHidden: false } body ? body : null;
        if (_hiddenByPause.Exists())
            _hiddenByPause.SetHidden(state);
        if (AppSettings.Features.VR)
            ShowHands(state);
        else if (UserAvatar is { Object.ActiveInTree: true } user)
            user.SetToIdleAnimation();
    }

    private void ShowHands(bool isPaused)
    {
        if (PlayerRigManager.Instance is not { } rigs)
            return;
        if (isPaused)
            _showedHands = rigs.IsShowingDefaultHands();
        rigs.ShowDefaultHands(isPaused || _showedHands);
    }
}

using Mirevo.SceneStaging.Rig;

namespace Mirevo.Avatars;

/// <content>What a pause does to the learner's own body and hands.</content>
public sealed partial class AvatarManager : ILearnerBody
{
    private Avatar? _hiddenByPause;
    private bool _showedHands;

    /// <inheritdoc/>
    SceneObject? ILearnerBody.Embodied => GetCurrentlyEmbodiedAvatar()?.Object;

    /// <inheritdoc/>
    void ILearnerBody.OnHardPauseStateChange(bool state, bool showsHands)
    {
        if (state)
        {
            _hiddenByPause = GetCurrentlyEmbodiedAvatar() is { IsHidden: false } body ? body : null;
            _hiddenByPause?.SetHidden(true);
        }
        else if (_hiddenByPause.Exists())
        {
            _hiddenByPause.SetHidden(false);
        }
        if (AppSettings.Features.VR)
            ShowHands(state, showsHands);
        else if (UserAvatar is { Object.ActiveInTree: true } user)
            user.SetToIdleAnimation();
    }

    private void ShowHands(bool isPaused, bool showsHands)
    {
        if (PlayerRigManager.Instance is not { } rigs)
            return;
        if (isPaused)
            _showedHands = rigs.IsShowingDefaultHands();
        if (!isPaused || showsHands)
            rigs.ShowDefaultHands(isPaused || _showedHands);
    }
}

using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Voice.Sounds;

namespace Mirevo.SceneStaging.Swap;

/// <summary>
/// Brings the learner out of one body and into another, behind an effect around both. Each step that needs this makes its
/// own. No menu opens meanwhile.
/// </summary>
public sealed class MirevoVfxHandler(MirevoVfxController? controller)
{
    /// <summary>Seconds after which nobody waits any longer for an effect that does not report.</summary>
    private const float LongestWait = MirevoVfx.Length + 1;

    private bool _fromEffectFinished;
    private bool _toEffectFinished;
    private bool _sphereFullyOpaque;
    private bool _usedFadeFallback;
    private PausePermissions _before;

    private bool UsesFade => TransitionManager.Type == TransitionManager.TransitionType.Fade;

    /// <summary>The whole change. Without one of the two, nothing happens.</summary>
    public IEnumerator PerformMirevoCR(Avatar? fromAvatar, Avatar? toAvatar, PlayerRig.PoVMode poVMode)
    {
        if (fromAvatar is null || toAvatar is null)
            yield break;
        var before = PausePermissions.Take();
        bool isDark = UsesFade && fromAvatar != toAvatar;
        try
        {
            if (!isDark)
                PlayEffectsWithCallbacks(fromAvatar, toAvatar);
            yield return isDark ? ScreenFade.Active?.FadeOutCR() : WaitCR(() => _sphereFullyOpaque);
            PlayerRigManager.Instance?.ActiveRig.SwitchToAvatarsPoV(toAvatar, poVMode);
            yield return isDark ? ScreenFade.Active?.FadeInCR() : WaitCR(() => _fromEffectFinished && _toEffectFinished);
            isDark = false;
        }
        finally
        {
            if (isDark) // Somebody has left in the middle.
                ScreenFade.Active?.FadeIn();
            before.GiveBack();
        }
    }

    /// <summary>The first half, until nothing can be seen. Whoever calls this switches the view and calls the other half.</summary>
    public IEnumerator TransitionFXUp(Avatar? fromAvatar, Avatar? toAvatar)
    {
        _before = PausePermissions.Take();
        _usedFadeFallback = UsesFade || controller?.EffectTemplate is null || fromAvatar is null || toAvatar is null;
        if (_usedFadeFallback)
        {
            yield return ScreenFade.Active?.FadeOutCR();
            yield break;
        }
        PlayEffectsWithCallbacks(fromAvatar!, toAvatar!);
        yield return WaitCR(() => _sphereFullyOpaque);
    }

    /// <summary>The second half.</summary>
    public IEnumerator TransitionFXDown()
    {
        yield return _usedFadeFallback
            ? ScreenFade.Active?.FadeInCR()
            : WaitCR(() => _fromEffectFinished && _toEffectFinished);
        _before.GiveBack();
    }

    private static IEnumerator WaitCR(Func<bool> condition)
    {
        double end = World.Current.Clock.UnscaledTime + LongestWait;
        yield return Wait.Until(() => condition() || World.Current.Clock.UnscaledTime > end);
    }

    private void PlayEffectsWithCallbacks(Avatar fromAvatar, Avatar toAvatar)
    {
        bool hasEffect = controller?.EffectTemplate is not null && fromAvatar != toAvatar;
        (_fromEffectFinished, _toEffectFinished, _sphereFullyOpaque) = (!hasEffect, !hasEffect, !hasEffect);
        if (!hasEffect)
            return;
        AudioController.Instance?.PlayUI(UISounds.Mirevo);
        var view = PlayerRigManager.Instance!.ActiveRig.CameraTransform;
        var from = Spawn(fromAvatar, view.Position, view.Rotation);
        from.OnSphereFullyOpaque += _ => _sphereFullyOpaque = true;
        from.OnEffectFinished += _ => _fromEffectFinished = true;
        from.PlayEffect(MirevoVfx.ViewMode.FirstPerson);
        var to = Spawn(toAvatar, toAvatar.HeadTransform.Position, toAvatar.Transform.Rotation);
        to.OnEffectFinished += _ =>
        {
            _toEffectFinished = true;
            from.Object.Destroy();
            to.Object.Destroy();
        };
        to.PlayEffect(MirevoVfx.ViewMode.ThirdPerson);
    }

    private MirevoVfx Spawn(Avatar avatar, Vector3 eyes, Quaternion rotation)
    {
        var effect = controller!.EffectTemplate!.Instantiate<MirevoVfx>(avatar.Object);
        effect.Transform.Place(eyes, rotation);
        return effect;
    }

    /// <summary>Whether menus may open.</summary>
    private readonly record struct PausePermissions(bool Hard, bool Soft)
    {
        /// <summary>Forbids it, and remembers what was allowed.</summary>
        public static PausePermissions Take()
        {
            var state = World.Current.Services.Get<SettingsState>(); // Whatever is open now.
            var before = new PausePermissions(state.HardPauseAllowed, state.SoftPauseAllowed);
            (AppSettings.HardPauseAllowed, AppSettings.SoftPauseAllowed) = (false, false);
            return before;
        }

        public void GiveBack() => (AppSettings.HardPauseAllowed, AppSettings.SoftPauseAllowed) = (Hard, Soft);
    }
}

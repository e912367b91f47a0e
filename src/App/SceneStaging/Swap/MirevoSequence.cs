/*
 * Picks one of three coroutines when its timeline runs: a text popup for learners who use the
 * alternative to voice, a return to the user's avatar, or a move into the avatar named by
 * AvatarToEmbody. Both moves go through the one MirevoVfxHandler made in OnCreate, which hides the
 * switch of view. The properties are read while the timeline runs, so they have to be set before
 * it.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Rig;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.SceneStaging.Swap;

/// <summary>Changes the learner's point of view once: into somebody, or back into their own body.</summary>
public sealed class MirevoSequence : Sequence
{
    internal const string TitleTerm = "dialog/voiceAltInput/title";
    internal const string TextTerm = "dialog/voiceAltInput/mirevo";

    private MirevoVfxHandler _effect = null!;

    public bool SwitchBackToUser { get; set; }

    public string AvatarToEmbody { get; set; } = "";

    public PlayerRig.PoVMode PoVMode { get; set; }

    public bool BypassVoiceAlternateInput { get; set; }

    protected override void OnCreate() => _effect = new MirevoVfxHandler(Object.Find<MirevoVfxController>());

    protected override IEnumerator TimelineCR()
    {
        // The popup takes the place of the whole change: the point of view stays as it was.
        if (Keys.VoiceAlternativeInput.Value && !BypassVoiceAlternateInput)
            return ExplainCR();
        var people = AvatarManager.Instance;
        var user = people?.UserAvatar;
        return SwitchBackToUser
            ? _effect.PerformMirevoCR(PlayerRigManager.Instance?.ActiveRig.CurrentPoVAvatar, user, PlayerRig.PoVMode.Embodied)
            : EnterCR(user, people?.GetAvatar(AvatarToEmbody));
    }

    /// <summary>In place of seeing themselves speak, for learners who type.</summary>
    internal static IEnumerator ExplainCR() => SystemUIManager.ShowCR(SystemUIManager.UIType.FitText, new PopupOptions(
        Localisation.GetText(TitleTerm), Localisation.GetText(TextTerm), Localisation.GetText("CONTINUE")));

    private IEnumerator EnterCR(Avatar? user, Avatar? other)
    {
        yield return _effect.PerformMirevoCR(user, other, PoVMode);
        // Only outside VR does the user's body get a pose of its own here, idle and turned to the
        // one embodied.
        if (AppSettings.Features.VR || user is null)
            yield break;
        user.Animate(AvatarAnimation.Idle);
        user.LookAt(other);
    }
}

namespace Mirevo.SceneStaging.Rig;

/// <content>With a headset, the learner's head may wander from its place in the room.</content>
public sealed partial class PlayerRig
{
    /// <summary>Centres the view behind a fade.</summary>
    /// <param name="affectAudio">The sound fades with the picture.</param>
    public void Recenter(bool affectAudio)
    {
        if (ScreenFade.Active is not { } fade)
        {
            PerformRecenter();
            return;
        }
        fade.FadeOut(FadeSeconds, Clear, affectAudio);

        void Clear()
        {
            PerformRecenter();
            fade.FadeIn(FadeSeconds, null, affectAudio);
        }
    }

    /// <summary>Brings the eyes onto the root, looking its way. Without a headset they never leave it.</summary>
    public void PerformRecenter()
    {
        if (!AppSettings.Features.VR || EyeTarget.Parent is not { } space)
            return;
        float turn = Transform.EulerAngles.Y - EyeTransform.EulerAngles.Y;
        space.Transform.LocalRotation *= Angles.FromEuler(0, turn, 0);
        space.Transform.Position += Transform.Position - EyeTransform.Position;
        OnRecenter?.Invoke();
    }
}

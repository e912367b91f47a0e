using Mirevo.Controls;
using Mirevo.SceneStaging.Swap;

namespace Mirevo.SceneStaging.Triggers;

/// <summary>How learners change their place in the world.</summary>
public static class TransitionManager
{
    public enum TransitionType
    {
        /// <summary>With an effect around them.</summary>
        Mirevo,

        /// <summary>Only through the dark: for those whom flicker harms, and for slow headsets.</summary>
        Fade,
    }

    public static TransitionType Type =>
        Keys.Photosensitivity.Value || MVInput.Current?.GetControllerType() == ControllerType.Pico_Neo3
            ? TransitionType.Fade
            : TransitionType.Mirevo;

    /// <summary>Covers the learner's view (up), or shows the world again. It returns at once.</summary>
    /// <param name="cameraAmountEndValue">How far the effect closes, 0 to 1.</param>
    public static void WorldTransition(MirevoingCameraFX? cameraFX, float cameraAmountEndValue, bool transitionUp)
    {
        if (Type == TransitionType.Mirevo)
            cameraFX?.CameraMirevoTransition(cameraAmountEndValue);
        else if (transitionUp)
            ScreenFade.Active?.FadeOut(affectAudio: false);
        else
            ScreenFade.Active?.FadeIn(affectAudio: false);
    }
}

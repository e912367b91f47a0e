using Mirevo.Controls;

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
}

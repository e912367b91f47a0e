using Mirevo.Dialogs;
using Mirevo.StepGraph;

namespace Mirevo.Menus;

/// <summary>Pauses the experience, and skips what plays.</summary>
public static class MenuActions
{
    /// <inheritdoc cref="PauseControl.SetSoft"/>
    public static void SetSoftPauseState(bool state) => PauseControl.SetSoft(state);

    /// <summary>Stops time and all that sounds, or lets them go on. That also ends a soft pause.</summary>
    /// <returns>False if it was so already, or if it failed; time goes on after a failure.</returns>
    public static bool SetHardPauseState(bool state)
    {
        if (AppSettings.HardPaused == state)
            return false;
        if (PauseControl.SetHard(state))
            return true;
        StepSequencer.Instance?.ShowUI();
        return false;
    }

    /// <summary>Leaves what plays at once and goes on with the graph below.</summary>
    public static void Skip()
    {
        AnimationManager.Instance?.Interrupt();
        StepSequencer.Instance?.AbortCurrentSequence();
        StepSequencer.Instance?.PopStackAndPlay();
    }
}

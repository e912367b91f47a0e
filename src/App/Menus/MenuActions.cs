using Mirevo.Dialogs;
using Mirevo.Dialogs.Speaking;
using Mirevo.StepGraph;

namespace Mirevo.Menus;

/// <summary>Pauses the experience, and skips what plays.</summary>
public static class MenuActions
{
    /// <inheritdoc cref="PauseControl.SetSoft"/>
    public static void SetSoftPauseState(bool state) => PauseControl.SetSoft(state);

    /// <inheritdoc cref="PauseControl.SetHard"/>
    /// <returns>False if it was so already, or if it failed; time goes on after a failure.</returns>
    public static bool SetHardPauseState(bool state, bool showGhostHands = true)
    {
        if (AppSettings.HardPaused == state)
            return false;
        if (PauseControl.SetHard(state, showGhostHands))
            return true;
        StepSequencer.Instance?.ShowUI();
        return false;
    }

    /// <summary>Leaves what plays at once and goes on with the graph below.</summary>
    public static void Skip()
    {
        AnimationManager.Instance?.Interrupt();
        ProgressionControls.UnsubscribeAll();
        StepSequencer.Instance?.AbortCurrentSequence();
        StepSequencer.Instance?.PopStackAndPlay();
    }
}

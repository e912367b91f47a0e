using Mirevo.Dialogs;
using Mirevo.Dialogs.Speaking;
using Mirevo.StepGraph;

namespace Mirevo.Menus;

public static class MenuActions
{
    /// <summary>Leaves what plays at once and goes on with the graph below.</summary>
    public static void Skip()
    {
        AnimationManager.Instance?.Interrupt();
        ProgressionControls.UnsubscribeAll();
        StepSequencer.Instance?.AbortCurrentSequence();
        StepSequencer.Instance?.PopStackAndPlay();
    }
}

using Mirevo.StepGraph.Activities;

namespace Mirevo.Activities.Observing.Instructions;

/// <summary>Shows a panel until it closes itself.</summary>
public abstract class ObservationPanelHandler<T> : ActivityHandler<T> where T : ActivityData
{
    public required ObservationInstructionsDialog<T> ObservationDialogUI { get; init; }

    public override async Task Run()
    {
        if (State == ActivityState.Failed)
            return;
        await base.Run();
        ObservationDialogUI.Show();
        ObservationDialogUI.SetData(Data); // After it is there, or its height is not that of its width.
        while (ObservationDialogUI.Exists() && ObservationDialogUI.Visible)
            await MVAsyncUtilities.Delay(1);
        State = ActivityState.Done;
    }
}

public sealed class ObservationRulesPanelHandler : ObservationPanelHandler<ObservationRulesPanelData>;

public sealed class ObservationVrTutorialPanelHandler : ObservationPanelHandler<ObservationVrTutorialPanelData>;

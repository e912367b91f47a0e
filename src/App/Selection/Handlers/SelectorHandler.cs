using Mirevo.Selection.Panels;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Selection.Handlers;

/// <summary>Fills a panel of the menu, and goes on when the learner has chosen or wants to go back.</summary>
/// <typeparam name="TPanel">The panel.</typeparam>
/// <typeparam name="T">What the learner chooses on it.</typeparam>
public abstract class SelectorHandler<TPanel, T> : ActivityHandler<SelectorData> where TPanel : SelectionPanel<T>, new()
{
    protected TPanel Panel { get; private set; } = null!;

    protected ContentSelectionSequence Menu => Object.FindInParents<ContentSelectionSequence>()!;

    protected static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    public sealed override async Task Run()
    {
        if (State == ActivityState.Failed)
            return;
        await base.Run();
        Panel = this.AddChild<TPanel>();
        Panel.OnSelection(Choose);
        if (Data.PreviousPanel != PanelType.None)
            Panel.OnCancel(GoBack);
        if (await Populate())
            Panel.Show();
    }

    /// <returns>False if there is nothing to ask: the menu has gone on by itself then.</returns>
    protected abstract Task<bool> Populate();

    protected abstract void Choose(T choice);

    protected virtual void GoBack() => Leave(Data.PreviousPanel);

    /// <summary>The panel fades out first.</summary>
    /// <param name="previous">Where the next panel leads back to, if not where it does by itself.</param>
    protected void Leave(PanelType next, PanelType previous = PanelType.None) => Close(() => Menu.RequestPanel(next, previous));

    protected void Close(Action whenHidden)
    {
        if (Panel.Visible)
            Panel.Hide(End);
        else
            End();

        void End()
        {
            Menu.Panels.SetPageNumber(Data.PageID, Panel.CurrentPageNumber);
            whenHidden();
            State = ActivityState.Done;
        }
    }
}

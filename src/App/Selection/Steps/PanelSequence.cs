using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Menus.Hub;
using Mirevo.Selection.Panels;
using Mirevo.StepGraph;

namespace Mirevo.Selection.Steps;

/// <summary>A step of a unit that asks the learner with a panel of the main menu.</summary>
/// <typeparam name="TPanel">The panel.</typeparam>
/// <typeparam name="T">What the learner chooses on it.</typeparam>
public abstract class PanelSequence<TPanel, T> : Sequence where TPanel : SelectionPanel<T>, new()
{
    private bool _isAnswered;

    protected TPanel Panel { get; private set; } = null!;

    /// <summary>Counts unless the learner went back.</summary>
    protected T? Choice { get; private set; }

    protected bool HasGoneBack { get; private set; }

    public override bool AllowUserSkip() => false;

    protected override void PreTimeline()
    {
        Object.GetOrAdd<Box>().Fill();
        this.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        Panel = this.AddChild<TPanel>();
        Panel.LeaveCornerFree(UnitMenu.ClosedWidth + Space.Small);
        Panel.OnSelection(Answer);
        CollapsibleMenu.CloseAny(); // It would cover the panel's buttons.
    }

    protected void GoBack() => (HasGoneBack, _isAnswered) = (true, true);

    protected void Answer(T choice) => (Choice, _isAnswered) = (choice, true);

    /// <summary>Shows the panel, unless it is there, and waits for the learner.</summary>
    protected IEnumerator AskCR()
    {
        _isAnswered = false;
        if (!Panel.Visible)
            Panel.Show();
        yield return Wait.Until(() => _isAnswered);
    }

    protected IEnumerator CloseCR()
    {
        Panel.Hide();
        yield return Wait.While(() => Panel.Visible);
    }
}

using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Menus;
using Mirevo.Sessions.Steps;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Choosing;

/// <summary>Shows the checkpoints of the unit that plays; the unit goes on at the chosen one.</summary>
public sealed class CheckpointSelectionSequence : PageSequence
{
    private CheckpointNode? _chosen;
    private bool _isClosed;

    /// <summary>The learner may also go on from here.</summary>
    public bool ShowCloseButton { get; set; }

    protected override IEnumerator TimelineCR()
    {
        if (ScenarioManager.Instance is not { CurrentUnitInfo: { } unit, CurrentScenario: { } scenario, CurrentSession: { } session })
            yield break;
        MenuActions.SetSoftPauseState(true);
        Action? close = ShowCloseButton ? () => _isClosed = true : null;
        Open(page => CheckpointsPage.Fill(page, unit, scenario, session, checkpoint => _chosen = checkpoint, close));
        yield return Wait.Until(() => _isClosed || _chosen is not null);
        yield return CloseCR();
        MenuActions.SetSoftPauseState(false);
        if (_chosen is null)
            yield break;
        StepSequencer.Instance!.AbortCurrentSequence();
        StepSequencer.Instance.PopToTopOfStackAndPlay(scenario.Graph.Value, _chosen);
    }
}

using Mirevo.Engine;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Ends its graph: the one below goes on, or the next one plays.</summary>
public sealed class EndNode : StepNode
{
    private const float FadeTime = 0.5f;

    /// <summary>Plays from its start, each time.</summary>
    public Lazy<MVNodeGraph>? NextGraph { get; set; }

    /// <summary>The unit is complete, if it is not an exercise within another one.</summary>
    public bool LastNodeInModule { get; set; }

    public bool FadeOut { get; set; }

    public override IEnumerable<string> Outputs => [];

    public override IEnumerable<string> OptionalOutputs => [];

    /// <summary>Does not become the graph's current step: a graph that is continued goes on behind the one before.</summary>
    public override void OnEnter()
    {
        var onboarding = LastNodeInModule && ScenarioManager.Instance is { IsInExercise: false } units ? units.Onboarding : null;
        if (onboarding is { RunsBeforeChosenUnit: true })
        {
            Visit.Run(visit => onboarding.CompleteAndContinue(marksAsCompleted: true, visit.Token));
            return;
        }
        onboarding?.CompleteUnit();
        if (FadeOut)
            Visit.Run(FadeOutAndEnd);
        else
            EndGraph();
    }

    private async Task FadeOutAndEnd(StepVisit visit)
    {
        ScreenFade.Active?.FadeOut(FadeTime);
        await World.Current.Tasks.GameDelay(FadeTime, visit.Token);
        EndGraph();
    }

    private void EndGraph()
    {
        if (NextGraph is not null)
            NextGraph.Value.Current = null;
        Sequencer.PopStackAndPlay(NextGraph?.Value);
    }
}

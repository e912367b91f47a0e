/*
 * Starts the observation sequence with its data and add-ons, and tells the graph which ways out,
 * texts and problems the step has. The way out for skipping the analysis depends on the first
 * round alone.
 */
using Mirevo.StepGraph;

namespace Mirevo.Activities.Observing;

/// <summary>The learner watches a scene and notices how people behave.</summary>
public sealed class ObservationNode : StepNode
{
    public const string SkipAnalysisOption = "skipAnalysisOption";

    public ObservationData? Observation { get; set; }

    /// <summary>Recipes of what goes along with it, such as a table on a screen in the room.</summary>
    public List<StepTemplate> AddOnPrefabs { get; set; } = [];

    public override IEnumerable<string> Outputs =>
        HasPreAnalysisPopup() ? [.. base.Outputs, SkipAnalysisOption] : base.Outputs;

    /// <summary>
    /// Listed whether or not the first round has the popup.
    /// </summary>
    public override IEnumerable<string> OptionalOutputs => [.. base.OptionalOutputs, SkipAnalysisOption];

    /// <summary>
    /// For the exercise "who-listens" and the behaviour "late" this gives "who-listens/late" and
    /// "who-listens/late/description"; rounds that respond with a script need only the first.
    /// </summary>
    public override IEnumerable<string> Terms =>
        from round in Observation?.Rounds ?? []
        from one in round.Observations
        from part in round.ReplayResponse == ObservationRound.ReplayResponses.Script ? [""] : new[] { "", "/description" }
        select $"{Observation!.ID}/{one.Key}{part}";

    public override IEnumerable<string> Problems => Observation?.FindProblems() ?? ["it has no observation"];

    /// <summary>
    /// False as well if there is no observation or no round.
    /// </summary>
    public bool HasPreAnalysisPopup() => Observation?.Rounds.FirstOrDefault()?.PreAnalysisPopup == true;

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<ObservationSequence>("Observation") is not { } sequence)
            return;
        sequence.ObservationData = Observation!;
        // Add-ons are placed below the sequence, so they need it to exist first.
        AddOnPrefabs.ForEach(addOn => addOn.Instantiate(sequence.Object));
    }
}

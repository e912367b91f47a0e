using Mirevo.People;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.Selection.Steps;

/// <summary>Asks the learner what to wear.</summary>
public sealed class OutfitSelectionNode : StepNode
{
    private const string Back = "back";

    private OutfitSelectionSequence? _sequence;

    public bool BackButtonEnabled { get; set; }

    /// <summary>The occasion. An onboarding asks for that of the unit which follows it.</summary>
    public string OutfitCategory { get; set; } = OutfitBank_v05.CasualSet;

    public override IEnumerable<string> Outputs => BackButtonEnabled ? [.. base.Outputs, Back] : base.Outputs;

    public override void OnEnter()
    {
        base.OnEnter();
        _sequence = InstantiateSequence<OutfitSelectionSequence>();
        _sequence.BackButtonEnabled = BackButtonEnabled;
        _sequence.OutfitStyle = ScenarioManager.Instance is { LaunchSettings: { } next } units && units.IsCurrentlyRunningPreOnboarding()
            ? DressCode.Of(next.UnitInfo)
            : OutfitCategory;
    }

    public override void OnExit(string preferredExitPort) =>
        base.OnExit(_sequence is { WasBackPressed: true } ? Back : preferredExitPort);
}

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

    /// <summary>The occasion. An onboarding asks for that of the unit which follows it, unless the learner is dressed for it.</summary>
    public string OutfitCategory { get; set; } = OutfitBank_v05.CasualSet;

    public override IEnumerable<string> Outputs => BackButtonEnabled ? [.. base.Outputs, Back] : base.Outputs;

    public override void OnEnter()
    {
        base.OnEnter();
        _sequence = null;
        var next = ScenarioManager.Instance is { LaunchSettings: { } launch } units && units.IsCurrentlyRunningPreOnboarding()
            ? launch.UnitInfo
            : null;
        if (next is not null && DressCode.IsWorn(next))
        {
            OnExit("exit");
            return;
        }
        _sequence = InstantiateSequence<OutfitSelectionSequence>();
        _sequence.BackButtonEnabled = BackButtonEnabled;
        _sequence.OutfitStyle = next is null ? OutfitCategory : DressCode.Of(next);
    }

    public override void OnExit(string preferredExitPort) =>
        base.OnExit(_sequence is { WasBackPressed: true } ? Back : preferredExitPort);
}

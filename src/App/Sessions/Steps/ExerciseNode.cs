/*
 * Nests another unit in the running one: OnEnter starts Play, which prepares the unit, begins the
 * exercise and pushes the unit's graph onto the sequencer's stack. OnExit ends the exercise before
 * this graph goes on.
 */
using Mirevo.Sessions.Packs;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Plays another unit as a part of this one.</summary>
public sealed class ExerciseNode : StepNode
{
    public string ModuleID { get; set; } = "";

    public override void OnEnter()
    {
        base.OnEnter();
        Visit.Run(Play);
    }

    public override void OnExit(string preferredExitPort)
    {
        ScenarioManager.Instance!.EndExercise();
        base.OnExit(preferredExitPort);
    }

    private async Task Play(StepVisit visit)
    {
        var manager = ScenarioManager.Instance!;
        var unit = manager.Manifest.GetUnitInfoWithID(ModuleID, allowNullResult: false);
        bool isThere = unit is not null && await AddressablesManager.Current.PrepareForPlayAsync(unit);
        // The step may have been left during the preparation; a graph pushed now would play out of
        // turn.
        if (!visit.Counts())
            return;
        if (!isThere)
        {
            Halt($"cannot play module {ModuleID}.");
            return;
        }
        // Comes before the push, so that the unit's first steps already find the exercise begun.
        manager.BeginExercise(unit!.Scenario!);
        Sequencer.PushStackAndPlay(unit.Scenario!.Graph.Value);
    }
}

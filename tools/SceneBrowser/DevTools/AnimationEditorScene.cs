using Mirevo.DevTools.Animations;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.Sessions;
using Mirevo.Sessions;
using Mirevo.Sessions.Packs;
using Mirevo.StepGraph;

namespace Mirevo.SceneBrowser.DevTools;

public sealed class AnimationEditorScene : ApplicationScene
{
    private static readonly string[] _units = ["who-listens", "one-moment", "panel-interview"];

    public override string Name => "animation-editor";

    public override string About => "What people do while they speak in a unit: change it, and watch it at once.";

    public override IReadOnlyList<DemoStep> Steps => [.. _units.Select(static unit => new DemoStep(unit, () => Edit(unit).Forget("Editing")))];

    protected override void BuildParts(World world) => MeetingRoom.Enter();

    private static async Task Edit(string unit)
    {
        var world = World.Current;
        if (StepSequencer.Instance is null)
            await UnitsScene.Start(world);
        while (StepSequencer.Instance?.CurrentGraph is null) // The application is still starting.
            await world.Tasks.Delay(1);
        await AddressablesManager.Current.LoadCatalogAsync();
        StepSequencer.Instance.AbortCurrentSequence();
        new SceneObject("Animation editor").Add(new ScriptAnimEditor { InExperience = false, Unit = ScenarioManager.Instance!.GetUnitInfoByID(unit) });
    }
}

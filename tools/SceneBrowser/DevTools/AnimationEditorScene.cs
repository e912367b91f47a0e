/*
 * Opens the animation editor for one of four units and presses its buttons by their words. Edit
 * starts the application if needed and waits until it is ready, then puts a new editor in place of
 * the old one. The editor is looked up in the world each time, so no reference to a destroyed one
 * is kept.
 */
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
    private static readonly string[] _units = ["active-listening", "find-your-voice", "first-minute", "full-hall"];

    public override string Name => "animation-editor";

    public override string About => "What people do while they speak in a unit: change it, and watch it at once.";

    /// <summary>
    /// Unit steps return at once while Edit goes on. The word steps do nothing as long as there is
    /// no editor or no button with that word.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. _units.Select(static unit => new DemoStep(unit, () => Edit(unit).Forget("Editing"))),
        .. new[] { "Next line", "Play", "Add" }.Select(static word => new DemoStep(word, () => Editor?.Object
            .FindAllInChildren<Button>().Find(button => button.Word == word)?.Clicked.Raise())),
    ];

    private static ScriptAnimEditor? Editor => World.Current.Scenes.Find<ScriptAnimEditor>();

    protected override void BuildParts(World world) => MeetingRoom.Enter();

    private static async Task Edit(string unit)
    {
        var world = World.Current;
        if (StepSequencer.Instance is null)
            await UnitsScene.Start(world);
        while (StepSequencer.Instance?.CurrentGraph is null) // The application is still starting.
            await world.Tasks.Delay(1);
        await AddressablesManager.Current.LoadCatalogAsync();
        // The running sequence is stopped first, so that it does not play along with the editor.
        // This needs the graph waited for above.
        StepSequencer.Instance.AbortCurrentSequence();
        Editor?.Object.Destroy();
        new SceneObject("Animation editor").Add(new ScriptAnimEditor { InExperience = false, Unit = ScenarioManager.Instance!.GetUnitInfoByID(unit) });
    }
}

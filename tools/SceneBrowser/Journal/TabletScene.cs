/*
 * Plays the "panel-interview" script for a learner in VR, with steps that give an article and take
 * the journal off the hand. VR and the simulated headset are set before the script starts, so it
 * finds both in place.
 */
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.Engine.Timing;
using Mirevo.Menus.Hub;
using Mirevo.SceneBrowser.Sessions;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Sessions.Scripts;

namespace Mirevo.SceneBrowser.Journal;

public sealed class TabletScene : ApplicationScene
{
    public override string Name => "journal-tablet";

    public override string About => "The journal on the left hand of those who wear a headset; look down to it, or take it off.";

    /// <summary>
    /// "Take it off" looks for the tablet when it runs, and does nothing if the scenes hold none.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("An article", static () => TriggerManager.InitTrigger(new Trigger { TriggerType = TriggerType.JournalBank, JournalBankID = "story" })),
        new("Take it off", static () => World.Current.Scenes.Find<PDAVR>()?.ToggleStaticPDA()),
    ];

    protected override void BuildParts(World world)
    {
        AppSettings.Features.VR = true;
        world.Services.Get<InputState>().Headset = new SimulatedHeadset();
        PlayScene.Play(world, "panel-interview").Forget("Playing");
    }
}

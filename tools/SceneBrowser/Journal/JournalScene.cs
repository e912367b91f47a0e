/*
 * Plays the "panel-interview" script in the meeting room while the steps hand out journal articles
 * and work the menus. Articles go through the trigger manager, and menu buttons are found by their
 * word and clicked from code.
 */
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Journal;
using Mirevo.Menus.Hub;
using Mirevo.SceneBrowser.Sessions;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Sessions.Scripts;

namespace Mirevo.SceneBrowser.Journal;

public sealed class JournalScene : ApplicationScene
{
    public override string Name => "journal";

    public override string About => "Articles arrive during a unit, and can be read at any time.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. new[] { "who", "strengths", "story", "no" }.Select(static article => new DemoStep(article, () => Give(article))),
        new("Open", PDAManager.OpenJournalBrowser),
        new("Pause", static () => PauseController.Instance?.Press()),
        new("Look at the screen", static () => Press("Look at the screen")),
        new("Next section", static () => Press("Your notes")),
        new("Close", static () => Press("Close")),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        // Not awaited: the script runs on after BuildParts returns, so the steps act while it
        // plays.
        PlayScene.Play(world, "panel-interview").Forget("Playing");
    }

    private static void Give(string article) =>
        TriggerManager.InitTrigger(new Trigger { TriggerType = TriggerType.JournalBank, JournalBankID = article });

    /// <summary>
    /// Raises the click of the first button with exactly this word. With no such button in the
    /// scenes nothing happens, so the menu that holds it must be open first.
    /// </summary>
    private static void Press(string word) =>
        World.Current.Scenes.FindAll<Button>().Find(button => button.Word == word)?.Clicked.Raise();
}

/*
 * Puts the developer tools on show while a unit plays. Building the scene enters the meeting room,
 * passes log lines on to the log book and switches developer mode on. The steps then play a unit
 * and drive the overlays, console, debug menu and animation editor. They look up the controller,
 * buttons and services at the moment they run, so most steps do nothing while their target is
 * absent.
 */
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.DevTools.Animations;
using Mirevo.DevTools.Mode;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Menus.Hub;
using Mirevo.SceneBrowser.Sessions;

namespace Mirevo.SceneBrowser.DevTools;

public sealed class DeveloperScene : ApplicationScene
{
    public override string Name => "developer";

    public override string About => "What developers see and change while a unit plays.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Play", static () => PlayScene.Play(World.Current, "who-listens").Forget("Playing")),
        new("Continue", static () => World.Current.Scenes.FindAll<Button>().Find(static button => button.Word == Localisation.GetText("steps/continue"))?.Clicked.Raise()),
        new("Overlays", static () =>
        {
            Controller?.ToggleInfoOverlay();
            Controller?.ToggleVideoOverlay();
            Controller?.ToggleShortcutOverlay();
        }),
        new("Language model", static () => Controller?.ToggleLLMOverlay()),
        new("Console", static () => Controller?.ToggleTerminal()),
        .. new[] { "HELP", "HIDEUI", "SHOWUI" }.Select(static command => new DemoStep(command, () => World.Current.Services.Get<DeveloperConsole>().Execute(command))),
        new("Menu", static () => ApplicationUI.Instance?.OpenPanel(ApplicationUI.PanelType.Debug)),
        new("Close", static () => ApplicationUI.Instance?.CloseCurrentlyOpenPanel()),
        new("Report a fault", static () => Press("developer/report")),
        new("Edit", static () => Controller?.EditAnimations()),
        new("Wave", static () => World.Current.Scenes.Find<AnimationDropdown>()?.OnSelect.Raise("wave")),
        .. new[] { "Add", "Play", "Go on" }.Select(static word => new DemoStep($"Edit: {word}", () => PressInEditor(word))),
    ];

    /// <summary>
    /// Read anew for each step and null while no controller exists, which is why the steps call it
    /// with a null check.
    /// </summary>
    private static DebugModeController? Controller => DebugModeController.Instance;

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        Log.Sink ??= static _ => { };
        // Adds to the sink instead of replacing it, so whoever listened before still gets the
        // lines.
        Log.Sink += world.Services.Get<LogBook>().EngineLines.Add;
        Keys.DeveloperMode.Set(true);
    }

    /// <summary>
    /// Compares the term, which stays the same in every language, unlike the word on the button.
    /// </summary>
    private static void Press(string term) =>
        World.Current.Scenes.FindAll<Button>().Find(button => button.Term == term)?.Clicked.Raise();

    /// <summary>
    /// Searches only below the editor, so that "Play" can't hit a button elsewhere with the same
    /// word.
    /// </summary>
    private static void PressInEditor(string word) => World.Current.Scenes.Find<ScriptAnimEditor>()?.Object
        .FindAllInChildren<Button>().Find(button => button.Word == word)?.Clicked.Raise();
}

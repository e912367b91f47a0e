/*
 * Runs the application from its first scene, with steps that press its buttons by their labels.
 * Start replaces the browser's scene and marks the onboarding as done; PlayScene uses it too.
 * Press finds a button by the text it shows, so a step works only while the right page is open.
 */
using Mirevo.Backend;
using Mirevo.Core;
using Mirevo.Core.Commands;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;

namespace Mirevo.SceneBrowser.Sessions;

public sealed class UnitsScene : ApplicationScene
{
    public override string Name => "units";

    public override string About => "Choose a unit, fetch it and play it.";

    /// <summary>
    /// Labels that come from GetText are looked up when the step runs, so they follow a change of
    /// language.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Go on", () => Press(Localisation.GetText("CONTINUE"))),
        new("Modules", () => Press(Localisation.GetText("dialog/content/category/modulesflat/title"))),
        new("Download", () => Press(Localisation.GetText("unit/download"))),
        new("Play", () => Press(Localisation.GetText("PLAY"))),
        new("Escape", () => CommandsCentre.InvokeCommand(Command.LeaveModule)),
        new("Leave it", () => Press("Leave")),
        new("German", () => SwitchTo("de")),
    ];

    /// <summary>
    /// Not awaited, because Start has to go on after this scene is finished.
    /// </summary>
    protected override void BuildParts(World world) => Start(world).Forget("Starting the application");

    /// <summary>Begins as the application does.</summary>
    internal static async Task Start(World world)
    {
        await Task.Yield(); // The browser still makes the scene that this one replaces.
        // Start can be called more than once in the same world, which needs only one backend.
        if (world.Services.Find<LocalBackend>() is null)
            world.Services.Add(new LocalBackend(world.Services.Get<ApplicationFolders>()));
        world.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
        // Has to follow the replacement, since the profile manager must exist by now.
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = true;
    }

    /// <summary>And starts the list anew.</summary>
    private static void SwitchTo(string language)
    {
        // The setting and the current texts are changed first, so that the reloaded sequence is
        // built in the new language.
        Keys.LanguageCode.Set(language);
        Localisation.SetLanguage(language);
        StepSequencer.Instance!.ReloadCurrentSequence();
    }

    /// <summary>
    /// Compares the first text inside each button with the label, exactly and with regard to case.
    /// Only the first match is clicked, and without one nothing happens.
    /// </summary>
    internal static void Press(string label) => World.Current.Scenes.FindAll<Button>()
        .Find(button => button.Object.FindInChildren<Text>()?.Value == label)?.Clicked.Raise();
}

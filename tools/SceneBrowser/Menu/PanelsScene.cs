/*
 * Starts the application in the meeting room and opens its panels through steps. Start marks the
 * first-run sequences as done, lets UnitsScene start the rest and accepts the agreement;
 * TasksScene uses it too. Most steps look up a live object or press a button by its visible word,
 * and do nothing if it is not there.
 */
using Mirevo.Accounts;
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.LocalServices;
using Mirevo.Menus.Hub;
using Mirevo.SceneBrowser.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.StartUp;
using static Mirevo.Menus.Hub.ApplicationUI;

namespace Mirevo.SceneBrowser.Menu;

public sealed class PanelsScene : ApplicationScene
{
    public override string Name => "panels";

    public override string About => "Menu, profile, settings and pause, over the main menu and over a unit.";

    /// <summary>
    /// The menu step picks the menu by place: UnitMenu inside a unit, PageMenu outside. The order
    /// matters to whoever clicks through, as some steps press buttons that an earlier one brings
    /// up, such as "Quiet place" after "Pause".
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Menu", static () => (InsideContent ? (CollapsibleMenu?)Find<UnitMenu>() : Find<PageMenu>())?.ToggleMenu()),
        .. new[] { PanelType.UserProfile, PanelType.Settings, PanelType.Accessibility, PanelType.VRMenu, PanelType.QuitApp }.Select(static panel => new DemoStep($"{panel}", () => Find<ApplicationUI>()?.OpenPanel(panel))),
        new("Voice", static () => Press("settings/voice")),
        new("Check this device", static () => Press("systemInformation/button")),
        new("Developer menu", static () => Find<ApplicationUI>()?.OpenPanel(PanelType.Debug)),
        new("Captions", static () => Press("settings/captions")),
        new("Keys", static () => Press("icons/next")),
        new("Words to say", ShowWords),
        new("Magnifier", static () => Keys.Magnifier.Set(true)),
        new("Sign in", static () => LicenseManager.Instance!.RedeemCode(DemoData.Codes[0]).Forget("Signing in")),
        new("Avatar", static () => UserProfileManager.Instance!.UserProfile.CurrentAvatar = "ines"),
        .. new[] { "changeAvatar", "changeOutfit" }.Select(static way => new DemoStep(way, () => Press($"settings/userProfile/{way}"))),
        new("Play", static () => PlayScene.Play(World.Current, "one-moment").Forget("Playing")),
        new("Pause", static () => Find<PauseController>()?.Press()),
        new("Quiet place", static () => Press("pause/safeSpace")),
        new("Come back", static () => Press("safeSpace/leave")),
        new("Close", static () => Find<ApplicationUI>()?.CloseCurrentlyOpenPanel()),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        // Not awaited: BuildParts returns while the application is still starting, so early steps
        // may find nothing yet.
        Start(world).Forget("Starting the application");
    }

    /// <summary>As for somebody who has been here before.</summary>
    internal static async Task Start(World world)
    {
        // The notes are made before the start, so that they are there when the start-up sequences
        // run.
        RunMemory.Current.Note(LogoSequence.Shown);
        RunMemory.Current.Note(PermissionCheckSequence.Asked);
        RunMemory.Current.Note("anonymousWarning");
        await UnitsScene.Start(world);
        // Comes after the awaited start, because the profile manager must exist by now.
        UserProfileManager.Instance!.UserProfile.UserSubmitResponseToAgreement(AgreementAcceptanceSequence.Eula, true);
    }

    private static void ShowWords()
    {
        Keys.VoiceRecognitionAllowed.Set(true, Layer.Volatile);
        Keys.SpeechControl.Set(true);
    }

    /// <summary>
    /// Finds the button by its word in the current language, not by the term. If several show the
    /// same word, the first one found is pressed; if none does, nothing happens.
    /// </summary>
    private static void Press(string term)
    {
        string word = Localisation.GetText(term);
        World.Current.Scenes.FindAll<Button>().Find(button => button.Word == word)?.Clicked.Raise();
    }

    private static T? Find<T>() where T : class => World.Current.Scenes.Find<T>();
}

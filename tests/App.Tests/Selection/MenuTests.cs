/*
 * Checks the menu around a unit: series and pages, guests and shared computers, languages, damaged
 * units, and the ways back. Open writes further units, loads the manifest again and goes to the
 * modules through Begin, which replaces whatever is playing with a new menu and a waiting step.
 * Choose presses the main button of a card by its position, where 0 is "damaged" and 1 is "good";
 * the first press fetches the unit and the second plays it. Arriving at the waiting step means
 * that the menu has let the learner go. Profile, settings and selections are static and outlive
 * each menu.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.App.Tests.StepGraph;
using Mirevo.Launch;
using Mirevo.Menus.Hub;
using Mirevo.Selection;
using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI;

namespace Mirevo.App.Tests.Selection;

/// <summary>The main menu with more units, and worse ones, than there are.</summary>
public sealed class MenuTests : IDisposable
{
    private readonly UnitApp _app = new("good", "damaged");

    private TestApp App => _app.App;

    private ContentSelectionSequence Menu => App.World.Scenes.Find<ContentSelectionSequence>()!;

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData(7, "All modules")]
    [InlineData(8, "Choose a theme")]
    public void ManyModulesAreShownBySeries(int more, string title)
    {
        // The two units of the class count too: seven more make nine, still one list, and eight
        // more make ten, which are grouped by theme.
        Open(more);
        App.WaitFor(title);
    }

    [Fact]
    public void EachSeriesRemembersItsPage()
    {
        // Of the ten further units, six are in the first series and four in the second.
        Open(10);
        OpenSeries("6 modules").CurrentPageNumber = 3;
        GoBack();
        Assert.Equal(3, OpenSeries("6 modules").CurrentPageNumber);
        GoBack();
        // The page is kept for each series, so the other one still opens at its beginning.
        Assert.Equal(0, OpenSeries("4 modules").CurrentPageNumber);
    }

    [Fact]
    public void AListOpensWhereItWasLeftAlsoAfterAUnit()
    {
        Open(10);
        OpenSeries("6 modules").CurrentPageNumber = 3;
        GoBack();
        Begin(); // As after a unit, the menu is built anew.
        App.WaitFor("Modules");
        App.Run(1);
        App.Press("Modules");
        Assert.Equal(3, OpenSeries("6 modules").CurrentPageNumber);

        GoBack();
        // Another learner takes over. The pages that the first one had turned to must not be
        // passed on.
        UserProfileManager.Instance!.MakeRoom();
        UserProfileManager.Instance.CreateGuestUserProfile("guest", "Guest");
        // The new profile has its own list of what it may play, and without this the modules could
        // be closed to it.
        UserProfileManager.Instance.UserProfile.UserSessionConfig.SetAvailableContent("*");
        Begin();
        App.WaitFor("Modules");
        App.Run(1);
        App.Press("Modules");
        Assert.Equal(0, OpenSeries("6 modules").CurrentPageNumber);
    }

    [Fact]
    public void WhoeverHasCompletedAUnitFindsTheNextOne()
    {
        Open();
        App.RunUntil(() => FindMainButton(1) is { IsInteractable: true });
        // The page is turned to "good", so a menu that only remembered the last page would open
        // there again.
        App.World.Scenes.Find<ModuleSelectionUI>()!.CurrentPageNumber = 1;
        Choose(1);
        Choose(1);
        App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is WaitingStep);
        // The progress is set by hand, because the waiting step takes the place of the unit.
        UserProfileManager.Instance!.UserProfile.ModuleProgression.Set("good", null, null, 100, isSkipped: false);
        Begin();
        App.WaitFor("Modules");
        App.Run(1);
        App.Press("Modules");
        App.RunUntil(() => App.World.Scenes.Find<ModuleSelectionUI>() is { Visible: true });
        // "good" is completed, so the menu opens at "damaged", which is still to be played, and
        // not at the remembered page 1.
        Assert.Equal(0, App.World.Scenes.Find<ModuleSelectionUI>()!.CurrentPageNumber);
    }

    [Fact]
    public void ModulesWithoutASeriesAreFoundAmongAll()
    {
        Open(10);
        // The list of all holds the ten units with a series and the two without one.
        Assert.Equal(12, OpenSeries("12 modules").ModuleItems.Count);
    }

    [Fact]
    public void AUnitOfACourseLeadsBackToTheMenuAtItsEnd()
    {
        ContentTracker.Current.OpenCourseOverview = true;
        var launch = ApplicationLauncher.Instance!.LaunchGraph;
        // Playing the launch graph from this node on is what happens when a unit ends.
        var end = launch.Nodes.OfType<StopSessionNode>().Single();
        StepSequencer.Instance!.PushStackAndPlay(launch, end);
        Assert.Equal("menu", UnitApp.CurrentStep);
    }

    /// <param name="usage">With "shared2", each unit has a new learner.</param>
    [Theory]
    [InlineData("personal", true)]
    [InlineData("shared1", true)]
    [InlineData("shared2", false)]
    public void AGuestGoesOnWithTheNextUnit(string usage, bool goesOn)
    {
        Keys.UsageMode.Set(usage);
        App.RunFrame(); // Guests of the last run would go now.
        UserProfileManager.Instance!.CreateGuestUserProfile("guest", "Guest");
        UserProfileManager.Instance.UserProfile.CurrentAvatar = "ines";
        // Profile and session are saved first, so that whoever goes on can be found again at the
        // end of the unit.
        UserProfileManager.Instance.SaveToDevice();
        var session = Session.ForLearner("first-minute", null, null);
        // Thirty percent is what the guest must still have afterwards; a new learner has 0.
        session.PassCheckpoint("first", 30, completeLastCheckpoint: true, PercentageType.Absolute);
        session.CompleteLastCheckpoint();
        ScenarioManager.SaveSessionToLocalStorage(session);
        var launch = ApplicationLauncher.Instance!.LaunchGraph;
        StepSequencer.Instance!.PushStackAndPlay(launch, launch.Nodes.OfType<StopSessionNode>().Single());
        App.Run(1);
        var profile = UserProfileManager.Instance!.UserProfile;
        Assert.Equal(goesOn ? "guest" : null, profile.ID);
        Assert.Equal(goesOn ? "ines" : null, profile.CurrentAvatar);
        Assert.Equal(goesOn ? 30 : 0, profile.ModuleProgression.Get("first-minute", null, null));
    }

    [Fact]
    public void OnlyWhoeverHasPlayedIsAskedWhetherTheyAreDone()
    {
        const string Question = "Are you done for today? Sign out, so that the next person starts afresh.";
        Keys.UsageMode.Set("shared1");
        var profiles = UserProfileManager.Instance!;
        profiles.CreateGuestUserProfile("ann", "Ann");
        profiles.UserProfile.CurrentAvatar = "ines";
        // Ann plays in this run, and this is what makes the menu ask.
        _app.Play("good");
        Begin();
        App.WaitFor(Question);

        profiles.MakeRoom();
        profiles.CreateGuestUserProfile("ben", "Ben");
        profiles.UserProfile.ModuleProgression.Set("good", null, null, 30, isSkipped: false); // In an earlier run, or elsewhere.
        // Takes away the question that Ann was asked, or the last check would find it.
        SystemUIManager.Hide();
        App.Run(1);
        Begin();
        // Nothing is to appear, so there is nothing to wait for; two seconds give a wrong question
        // the time to show itself.
        App.Run(2);
        Assert.Null(App.Find(Question));
    }

    [Fact]
    public void EverybodyWithoutAnAccountOnASharedComputerIsToldOnceThatNothingStays()
    {
        const string Notice = "Your progress does not stay on this computer.";
        Keys.UsageMode.Set("shared1");
        Begin();
        App.WaitFor(Notice);
        // The notice has to be gone before the menu is built anew, or the check below would find
        // the old one.
        App.RunUntil(() => App.Find(Notice) is null);
        Begin();
        App.Run(2);
        Assert.Null(App.Find(Notice));

        // Having been told belongs to the learner: after a reset, somebody else may be there and
        // has to hear it too.
        UserProfileManager.Instance!.Reset();
        Begin();
        App.WaitFor(Notice);
    }

    [Fact]
    public void WhoeverIsDoneLeavesWhatWasSetForAll()
    {
        Keys.UsageMode.Set("shared1", Layer.Persistent);
        // Set before Ann has a profile, so it is not hers and must outlast her signing out.
        Keys.Magnifier.Set(true, Layer.Own);
        var profiles = UserProfileManager.Instance!;
        profiles.CreateGuestUserProfile("ann", "Ann");
        // Made an enrolled learner, she is offered to sign out, where a guest would be asked
        // differently.
        profiles.UserProfile.Type = UserProfile.UserType.Enrolled;
        _app.Play("good");
        Begin();
        App.WaitFor("Sign out");
        App.Run(1);
        App.Press("Sign out");
        App.RunUntil(static () => UserProfileManager.Instance is { UserSignedIn: false });
        App.Run(1);
        Assert.True(Keys.Magnifier.Value);
    }

    [Fact]
    public void EnterPressesTheMainButtonOfTheUnitInTheMiddle()
    {
        Open();
        App.RunUntil(() => FindMainButton(0) is { IsInteractable: true });
        App.Run(1);
        // The selection names the object that Enter presses when nothing else is chosen; it must
        // be the very button on the card, not one like it.
        Assert.Same(FindMainButton(0)!.Object, UserInterface.Of(App.World).Selection.FindMain!());
    }

    /// <summary>No connection would help.</summary>
    [Theory]
    [InlineData("{")]
    [InlineData("""{ "name": "Talk", "links": [], "nodes": [{ "id": "a", "kind": "RecordingNode", "fields": { "recordingData": "missing.json" } }] }""")]
    public void ADamagedUnitIsReportedAndAnotherOneCanBePlayed(string graph)
    {
        // One graph is not JSON at all; the other can be read but names a recording that is not
        // there. Both have to end in the same message.
        _app.Write("damaged/graph.json", graph);
        Open();
        Choose(0);
        Choose(0);
        App.WaitFor("This unit has a mistake in its files, so it cannot begin. Whoever wrote it finds it with “./check content”.");
        App.Run(1);
        App.Press("OK");
        App.Run(1);
        Choose(1);
        Choose(1);
        App.RunUntil(() => StepSequencer.Instance!.CurrentStep is WaitingStep);
        // The failed start must leave nothing behind: the settings of the next launch belong to
        // "good".
        Assert.Equal("good", UnitApp.Units.LaunchSettings!.UnitInfo.ID);
    }

    [Fact]
    public void WhoeverLeavesAUnitThatIsOnlyInEnglishReadsTheirOwnLanguageAgain()
    {
        // The outfit category makes the menu ask for clothes before the unit. That page is already
        // in the unit's language, and one can still go back from it.
        _app.Write("good/scenario.json", """{ "graph": "graph", "localisation": "terms", "outfitCategory": "Business" }""");
        Open();
        // Changed only after Open, because Open looks for English texts.
        Keys.LanguageCode.Set("de", Layer.Volatile);
        Localisation.SetLanguage("de");
        Choose(1);
        // The learner is told that the unit is in another language, and goes on.
        App.Press("Weiter");
        App.Run(3);
        Choose(1);
        App.WaitFor("What will you wear?");
        App.Run(1);
        GoBack();
        App.WaitFor("Alle Module");
    }

    /// <param name="chosen">In the settings, while the menu speaks the language of the unit that they are about to play.</param>
    [Theory]
    [InlineData("en", "Alle Module")]
    [InlineData("fr", "Tous les modules")]
    public void OnlyTheLanguageThatSomebodyChoosesBecomesTheirs(string chosen, string title)
    {
        _app.Write("good/scenario.json", """{ "graph": "graph", "localisation": "terms", "outfitCategory": "Business" }""");
        Open();
        Keys.LanguageCode.Set("de", Layer.Own);
        Localisation.SetLanguage("de");
        Choose(1);
        App.Press("Weiter");
        App.Run(3);
        Choose(1);
        App.WaitFor("What will you wear?");
        // The menu speaks English here only because of the unit. Applying "en" therefore changes
        // nothing and the learner keeps "de", while "fr" differs from what is shown and becomes
        // theirs.
        new SettingsChoices { LanguageCode = chosen }.Apply();
        Begin();
        App.Run(1);
        Assert.Equal(title, Localisation.GetText("manifest/default/title"));
        Assert.Equal(chosen == "en" ? "de" : chosen, ConfigManager.FindIn(Layer.Persistent, Keys.LanguageCode));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("en-US")]
    public void AUnitForOneGermanClassHasItsNameEverywhereAndStaysGerman(string language)
    {
        Keys.LanguageCode.Set(language);
        Localisation.SetLanguage(language);
        _app.Write("good/unit.json", """{ "supportedLocales": ["de"], "texts": { "name": { "de": "Ein Dach" }, "description": { "de": "Für Räder." } } }""");
        _app.Write("good/scenario.json", """{ "graph": "graph", "localisation": "terms", "outfitCategory": "Business" }""");
        // Now the unit has German terms only, so any English text on its pages would have to come
        // from elsewhere.
        File.Move(Path.Combine(_app.Content, "units/good/terms/en.json"), Path.Combine(_app.Content, "units/good/terms/de.json"));
        // The files are written before this call, because Open loads the manifest from them.
        Open();
        // There is no English name, so asking for one gives the German name and not an empty card.
        Assert.Equal("Ein Dach", UnitApp.Units.Manifest.MakeTerms().GetText("manifest/good/name", "en"));
        Choose(1);
        App.WaitFor("In another language");
        App.Press("Continue");
        App.Run(3);
        Choose(1);
        App.WaitFor("Was ziehst du an?");
        App.Run(1);
        GoBack();
        // The unit stays German, but the menu returns to the learner's English.
        App.WaitFor("All modules");
    }

    [Theory]
    [InlineData(PanelType.Customisations)]
    [InlineData(PanelType.Modules)]
    public void APanelThatCannotBeShownLeadsBack(PanelType panel)
    {
        Open();
        App.WaitFor("All modules");
        // Kept for comparison: the page is visible already, so only another instance proves that
        // the menu came back to it after the request.
        var before = App.World.Scenes.Find<ModuleSelectionUI>();
        Menu.Restart();
        Menu.RequestPanel(panel);
        App.RunUntil(() => App.World.Scenes.Find<ModuleSelectionUI>() is { Visible: true } now && now != before);
    }

    [Fact]
    public void TheQuestionForACodeComesBackAfterAnotherPanel()
    {
        // Without guests, the menu begins with the question for a code, and no one gets past it by
        // opening and closing the settings.
        Keys.AllowAnonymous.Set(false);
        Begin();
        App.WaitFor("Enter your class code");
        App.Run(1);
        ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.Settings);
        App.WaitFor("Check this device");
        App.Run(1);
        ApplicationUI.Instance.CloseCurrentlyOpenPanel();
        App.WaitFor("Enter your class code");
    }

    /// <param name="avatar">The learner's until now.</param>
    [Theory]
    [InlineData("", "Who will you be?")]
    [InlineData("somebody who is gone", "Who will you be now?")]
    public void OnlyThoseWhoHadAnAvatarReadThatItIsGone(string avatar, string title)
    {
        Open();
        // Otherwise the onboarding could take the place of the question. The avatar is set after
        // Open, which gives the learner one.
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = true;
        UserProfileManager.Instance.UserProfile.CurrentAvatar = avatar;
        Choose(1);
        Choose(1);
        App.WaitFor(title);
    }

    /// <param name="knows">What they have played shows it, although their profile is lost.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverHasNoBodyChoosesOneBeforeTheUnitOrInTheOnboarding(bool knows)
    {
        // The third card, so Choose gets 2 below.
        _app.WriteUnit("onboarding", """, "isOnboardingUnit": true""");
        Open();
        var profile = UserProfileManager.Instance!.UserProfile;
        (profile.CompletedOnboarding, profile.CurrentAvatar) = (false, null);
        // The profile says that the onboarding is not done, but the progress of its unit says that
        // it is. The progress wins, and the menu asks for the avatar itself.
        if (knows)
            profile.ModuleProgression.Set("onboarding", null, null, 100, isSkipped: false);
        Choose(2);
        Choose(2);
        if (knows)
            App.WaitFor("Who will you be?");
        else
            App.RunUntil(() => StepSequencer.Instance!.CurrentStep is WaitingStep);
    }

    [Fact]
    public void ARestartThatWasGivenUpHarmsNoOtherUnit()
    {
        _app.Write("good/scenario.json", """{ "graph": "graph", "localisation": "terms", "outfitCategory": "Business" }""");
        // A completed unit offers to restart instead of to play.
        UserProfileManager.Instance!.UserProfile.ModuleProgression.Set("good", null, null, 100, isSkipped: false);
        Open();
        Choose(1);
        App.WaitFor("Restart");
        App.Run(1);
        App.Press("Restart");
        App.WaitFor("Begin anew?");
        App.Run(1);
        App.Press("Restart");
        App.WaitFor("What will you wear?");
        // The wish to restart is noted before the clothes are chosen, so going back from there has
        // to drop it. If it stayed, the next unit that is played would lose its progress.
        Assert.True(ContentTracker.Current.RestartUnit);
        App.Run(1);
        GoBack();
        App.WaitFor("All modules");
        Assert.False(ContentTracker.Current.RestartUnit);
    }

    [Fact]
    public void WhoGoesBackFromPlayingEverythingChoosesAnew()
    {
        Open();
        Choose(1);
        // Set between fetching and playing, as if the learner had chosen to play everything and
        // then gone back.
        Menu.PlayAllCheckpoints = true;
        Choose(1);
        App.RunUntil(() => StepSequencer.Instance!.CurrentStep is WaitingStep);
        // The main button decides anew; the earlier choice must not reach the launch.
        Assert.False(UnitApp.Units.LaunchSettings!.PlayAllCheckpoints);
    }

    /// <summary>Opens the menu's modules.</summary>
    /// <param name="more">Units beside the two, six of them in one series and the others in another.</param>
    private void Open(int more = 0)
    {
        for (int i = 1; i <= more; i++)
            _app.WriteUnit($"unit-{i}", $$""", "seriesID": ["{{(i > 6 ? "second" : "first")}}"]""");
        // The units must be written before this, since the manifest lists what the folder holds at
        // the time.
        UnitApp.Units.Manifest = ScenarioManifest.Load(_app.Content);
        AppSettings.Persistent.Content = ["*"];
        UserProfileManager.Instance!.UserProfile.CurrentAvatar = "ines";
        Begin();
        App.WaitFor("Your progress stays on this computer.");
        App.WaitFor("Modules");
        App.Run(1);
        App.Press("Modules");
    }

    private static void Begin()
    {
        var menu = new GenericStepNode { Prefab = new ContentSelectionTemplate() };
        // The stack is cleared, so nothing of an earlier menu or unit goes on below the new one.
        StepSequencer.Instance!.ClearStackAndPlay(Sample.Graph("launch", menu, new WaitingStep()), "");
    }

    /// <summary>
    /// Opens a series by the number of units on its card, so the numbers have to differ between the
    /// series of a test. The panel is looked for anew after the press, and a second more lets it
    /// come in.
    /// </summary>
    private ModuleSelectionUI OpenSeries(string count)
    {
        App.WaitFor(count);
        App.Run(1);
        App.Press(count);
        ModuleSelectionUI? panel = null;
        App.RunUntil(() => (panel = App.World.Scenes.Find<ModuleSelectionUI>()) is not null);
        App.Run(1);
        return panel!;
    }

    private void GoBack()
    {
        // Icons of panels that are not on a canvas are found as well, and pressing one of those
        // would lead nowhere.
        var back = App.World.Scenes.FindAll<Icon>().Find(static icon => icon.Name == "arrow_back" && icon.Box.Canvas is not null)!;
        back.Object.FindInParents<Button>()!.Clicked.Raise();
        App.Run(1);
    }

    /// <summary>Presses a unit's main button once it can be used.</summary>
    private void Choose(int unit)
    {
        Button? button = null;
        // The card can be built anew while the test waits, so the button is looked up in each
        // frame and the last one found is pressed.
        App.RunUntil(() => (button = FindMainButton(unit)) is { IsInteractable: true });
        button!.Clicked.Raise();
        // Three seconds let the download or the next page come, so that a second call meets the
        // new state of the button.
        App.Run(3);
    }

    /// <summary>
    /// The main button is the first one on the card. With fewer cards than asked for the result is
    /// null, which callers treat as not there yet.
    /// </summary>
    private Button? FindMainButton(int unit) => App.World.Scenes.FindAll<LargeUnitItem>().ElementAtOrDefault(unit)
        ?.Object.FindAllInChildren<Button>()[0];
}

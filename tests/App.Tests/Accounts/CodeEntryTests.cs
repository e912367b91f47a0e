/*
 * Drives the launch screens of a TestApp against a TestBackend, from the class code through the
 * greeting and the agreement to the menu, and checks what is then on screen and in the profile.
 * The constructor builds both and calls Start, so a test begins with a running launch graph and a
 * connected backend. Enter, PressOnceOpen and Answer then type and press as a learner would, each
 * waiting for its own screen first. A test that restarts the application calls Start again before
 * it looks for anything.
 */
using Mirevo.Accounts;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.Menus.Hub;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.App.Tests.Accounts;

/// <summary>The launch graph for a class, as learners go through it.</summary>
public sealed class CodeEntryTests : IDisposable
{
    private readonly TestApp _app = new("deploymentOption=localhost-class");
    private readonly TestBackend _backend;

    public CodeEntryTests()
    {
        _backend = new TestBackend(_app, ContentFolder.Root);
        Start();
    }

    public void Dispose()
    {
        // The backend was built on the application, so it goes first, in the reverse order of the
        // constructor.
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void AfterAWrongCodeTheRightOneOpensTheUnits()
    {
        Enter("00000000");
        // Back has to lead to the code again: the next Enter waits for the "Sign in" button and
        // would find none otherwise.
        Answer("We do not know this code", "Back");
        Enter(DemoData.Codes[0]);
        Answer("Welcome, good to see you", "Continue");
        Answer("Before you begin", "I agree");
        _app.WaitFor("Job interviews");

        _app.Restart("deploymentOption=localhost-class");
        Start();
        // No Enter and no Answer come before this, so the sign-in and the agreement must both have
        // outlived the restart.
        _app.WaitFor("Job interviews");
        Assert.Equal("Robin", UserProfileManager.Instance!.UserProfile.DisplayName);
    }

    [Theory]
    [InlineData(false, "Robin")]
    [InlineData(true, "Guest")]
    public void LearnersOfAClassHearThatAUnitSignsThemOutOnASharedComputer(bool isGuest, string name)
    {
        // Set before the code is entered, because the greeting that follows the sign-in depends on
        // it.
        Keys.UsageMode.Set("shared1", Layer.Persistent);
        // Code 0 signs Robin in by itself. Code 1 belongs to a class that asks who somebody is, so
        // the guest has one more button to press.
        Enter(DemoData.Codes[isGuest ? 1 : 0]);
        if (isGuest)
            PressOnceOpen("Join as a guest");
        _app.WaitFor($"You are signed in as {name}. Please sign out when you are done: others use this computer, too. "
            + "After some units, that happens by itself.");
    }

    [Fact]
    public void AGuestGoesOnWithoutAGreetingAndIsGoneAtTheNextStart()
    {
        _app.WaitFor("Continue as a guest");
        _app.Run(1);
        _app.Press("Continue as a guest");
        Answer("Before you begin", "I agree");
        _app.WaitFor("What would you like to practise?");

        _app.Restart("deploymentOption=localhost-class");
        Start();
        // The code is asked for again, which shows that the guest was not carried over the
        // restart.
        _app.WaitFor("Enter your class code");
    }

    [Fact]
    public void WhoeverIsNewToAClassPicksTheirName()
    {
        Enter(DemoData.Codes[1]);
        _app.WaitFor("Jonas");
        // Nothing is chosen yet, so there is nothing to submit. The button takes a press once a
        // name has been picked.
        Assert.False(_app.FindButton("Submit")!.IsInteractable);
        _app.Press("Jonas");
        _app.Run(1);
        _app.Press("Submit");

        Answer("Welcome, good to see you", "Continue");
        Answer("Before you begin", "I agree");
        _app.WaitFor("Job interviews");
        Assert.Equal("Jonas", UserProfileManager.Instance!.UserProfile.DisplayName);
    }

    [Fact]
    public void TheWayBackFromTheClassLeadsToTheCode()
    {
        Enter(DemoData.Codes[1]);
        _app.WaitFor("Jonas");
        _app.Run(1);
        // The event of the cross is raised directly, since Press goes by the caption of a button.
        _app.World.Scenes.FindAll<DialogUI>().Find(static dialog => dialog.Visible)!.Cross!.Clicked.Raise(); // Escape presses it, too.
        _app.WaitFor("Sign in");
        _app.Run(1);
        // The code is back in the field, so the button can be pressed at once and nobody has to
        // type it again.
        Assert.Equal(DemoData.Codes[1], _app.World.Scenes.Find<KeyboardUI>()!.Result);
        Assert.True(_app.FindButton("Sign in")!.IsInteractable);
        Assert.False(SystemUIManager.PopupShowing);
        Assert.Equal("", AppSettings.Persistent.DeviceSessionToken);
    }

    [Fact]
    public void WhoeverIsNotInTheListOfAClassAddsThemselves()
    {
        Enter(DemoData.Codes[1]);
        PressOnceOpen("I am new here");
        PressOnceOpen("Cancel");
        PressOnceOpen("I am new here");
        _app.WaitFor("E-mail");
        var fields = _app.World.Scenes.FindAll<TextField>();
        // The fields are told apart by their order alone: the first is the name, as the check of
        // DisplayName below confirms, and the second is the e-mail address.
        fields[0].Value = "Noor";
        fields[1].Value = "noor@example.org";
        PressOnceOpen("Submit");

        Answer("Welcome, good to see you", "Continue");
        Assert.Equal(UserProfile.UserType.Enrolled, UserProfileManager.Instance!.UserProfile.Type);
        Assert.Equal("Noor", UserProfileManager.Instance!.UserProfile.DisplayName);
    }

    [Fact]
    public void AGuestJoinsAClassInTheirLanguageAndNobodyElseCanBeThem()
    {
        // From here on captions are German, so Enter gets "Anmelden" in place of its default
        // button.
        ChangeLanguage("de");
        Enter(DemoData.Codes[1], "Anmelden");
        PressOnceOpen("Als Gast mitmachen");
        _app.WaitFor("Weiter");
        Assert.NotNull(_app.Find(Localisation.GetText("settings/userProfile/guest/logOutInstruction"))); // Not that it is kept.
        var profile = UserProfileManager.Instance!.UserProfile;
        // The name of the guest follows the language and is "Gast", while the name of the class
        // stays as the backend gave it.
        Assert.Equal((UserProfile.UserType.Guest, "Gast", "Job interviews"), (profile.Type, profile.DisplayName, profile.UserSessionConfig.ClassName));
        Assert.Equal(ContentTracker.Mode.Class, ContentTracker.Current.UserContentMode);

        LicenseManager.SignOut();
        _app.RunFrame();
        _backend.Connect();
        Enter(DemoData.Codes[1], "Anmelden");
        // Waits for a name of the list first. Without that, the check for "Gast" would also pass
        // on a list that is not there yet.
        _app.WaitFor("Jonas");
        Assert.Null(_app.Find("Gast"));
    }

    [Fact]
    public void ACodeThatIsHalfTypedIsThereInAnotherLanguageAndGoesOn()
    {
        _app.WaitFor("Sign in");
        _app.Run(1);
        _app.World.Scenes.Find<KeyboardUI>()!.OverrideText("100");
        ChangeLanguage("de");
        _app.WaitFor("Anmelden");
        _app.Run(1);
        // One more key after the reload: "100" and "2" give "1002" only if the text was kept and
        // typing goes on at its end.
        _app.World.Scenes.Find<KeyboardUI>()!.KeyPressed("2");
        Assert.Equal("1002", _app.World.Scenes.Find<KeyboardUI>()!.Result);
    }

    [Fact]
    public void AnApplicationTooOldForItsCoursesStillHasAMenu()
    {
        // Status 426 is HTTP's "Upgrade Required". With 100 calls the fault outlasts repeated
        // requests, so the menu cannot owe itself to a later success.
        _backend.Faults.Add(new Fault { Path = "/courses", Status = 426, Calls = 100 });
        Enter(DemoData.Codes[2]);
        Answer("Welcome, good to see you", "Continue");
        Answer("Before you begin", "I agree");
        _app.WaitFor("What would you like to practise?");
        // The failure must be reported as well, and that may come after the menu has opened.
        _app.RunUntil(() => _app.Errors.Count > 0);
    }

    [Fact]
    public void ASharedDeviceIsOpenToEverybodyOnceItIsRegistered()
    {
        Enter(DemoData.Codes[3]);
        // No greeting comes before the agreement here, because the code registers the device and
        // signs nobody in.
        Answer("Before you begin", "I agree");
        _app.WaitFor("What would you like to practise?");
        Assert.False(UserProfileManager.Instance!.UserSignedIn);

        _app.Restart("deploymentOption=localhost-class");
        Start();
        _app.WaitFor("What would you like to practise?");
    }

    [Fact]
    public void AClassMayAskItsLearnersToShareWhatTheyDo()
    {
        Enter(DemoData.Codes[4]);
        Answer("Welcome, good to see you", "Continue");
        Answer("Before you begin", "I agree");
        Answer("Sharing what you do with your class", "No, thank you");
        _app.WaitFor("Speeches");
        // A refusal still opens the units, and it is stored as false under the key of the
        // agreement.
        Assert.False(UserProfileManager.Instance!.UserProfile.Agreements["speeches-sharing"]);
    }

    [Fact]
    public void DeviceAndClassGetTheirSettingsWithTheSignIn()
    {
        _backend.Faults.Add(new Fault { Path = "/devices/settings", Reply = """{"displayName":"Hall"}""" });
        _backend.Faults.Add(new Fault { Path = "/users/robin/sessionConfig", Reply = """{"className":"Evening class"}""" });
        Enter(DemoData.Codes[0]);
        // Both settings are read as soon as the greeting shows, with no further wait, so they must
        // have been applied before it opens.
        _app.WaitFor("Welcome, good to see you");
        Assert.Equal("Hall", AppSettings.Persistent.DisplayName);
        Assert.Equal("Evening class", UserProfileManager.Instance!.UserProfile.UserSessionConfig.ClassName);
    }

    [Fact]
    public void WithoutTheServerALearnerIsToldSo()
    {
        _backend.Faults.Add(new Fault { Path = "/auth", Cut = true });
        Enter(DemoData.Codes[0]);
        Answer("No connection", "Back");
        _app.WaitFor("Enter your class code");
        _app.Run(1);
        Assert.Equal(DemoData.Codes[0], _app.World.Scenes.Find<KeyboardUI>()!.Result); // Nobody types it again.
    }

    private void Start()
    {
        // Launching comes before connecting, at the first start and after each restart.
        _app.LaunchForRegular();
        _backend.Connect();
    }

    /// <summary>
    /// Returns right after the press without waiting for an outcome, so the caller waits for
    /// whatever should come next. The button is a parameter because its caption changes with the
    /// language.
    /// </summary>
    private void Enter(string code, string button = "Sign in")
    {
        _app.WaitFor(button);
        _app.Run(1);
        _app.World.Scenes.Find<KeyboardUI>()!.OverrideText(code);
        _app.Press(button);
    }

    private static void ChangeLanguage(string code)
    {
        new SettingsChoices { LanguageCode = code }.Apply();
        // The step on screen was built in the old language, so the sequence is run again to show
        // the new one.
        StepSequencer.Instance!.ReloadCurrentSequence();
    }

    /// <summary>
    /// Waits until the button can be pressed, not just until it is there. The run after the press
    /// lets the next screen open, so that calls can follow one another directly.
    /// </summary>
    private void PressOnceOpen(string button)
    {
        _app.RunUntil(() => _app.FindButton(button) is { IsInteractable: true }, button);
        _app.Run(1);
        _app.Press(button);
        _app.Run(1);
    }

    /// <summary>Reads a popup and presses its button once it is open.</summary>
    private void Answer(string title, string button)
    {
        _app.WaitFor(title);
        _app.Run(1);
        _app.Press(button);
        // Waits until the popup has gone, so that the next call cannot find this title or press a
        // button of this popup.
        _app.RunUntil(() => _app.Find(title) is null);
    }
}

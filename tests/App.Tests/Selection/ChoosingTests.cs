/*
 * Clicks through the app against a test backend, from the menu into units and out again. The
 * constructor launches the app and opens the list of modules, so each test begins there. Fetch and
 * Press work on the card of one unit, Dress passes the questions before it, and Answer, Read and
 * SkipUntil move the unit forward. The helpers wait by running frames until a text or a state
 * appears, so they have to be called in the order in which the pages come.
 */
using Mirevo.Core.Commands;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Input;
using Mirevo.LocalServices;
using Mirevo.Menus.Hub;
using Mirevo.Selection;
using Mirevo.Selection.Cards;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.App.Tests.Selection;

/// <summary>The real launch graph and the real units, as a learner clicks through them.</summary>
public sealed class ChoosingTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    public ChoosingTests()
    {
        _backend = new TestBackend(_app, ContentFolder.Root);
        Start();
    }

    public void Dispose()
    {
        // The backend was made with the app, so it goes first.
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void ALearnerPlaysAUnitLeavesItAndComesBackToTheCheckpoint()
    {
        Fetch("The first minute");
        Press("The first minute", "Play");
        Dress();
        Read("Ten to ten");
        Answer("Good morning. Thank you very much for inviting me.", "“Thank you very much”");
        Answer("Good morning, Grace. I walked round the building three times.", "“Three times”");
        Answer("Late, but the driver told us why. Does he always do that?", "“The driver told us why”");
        _app.WaitFor("Excuse me. Water?");
        // Staying must close the question and leave the unit as it is, so that it can be asked
        // again right away.
        Leave("Stay");
        Leave("Leave");

        _app.WaitFor("What would you like to practise?");
        // From here on, the checkpoint can only come from what was saved.
        _app.Restart();
        Start();
        Press("The first minute", "Play");
        _app.WaitFor("Still or sparkling?");
        _app.WaitFor("Who you are");
        // The part is named on the page, but nothing there lets the learner press it.
        Assert.Null(_app.FindButton("Who you are"));
        _app.Press("Still or sparkling?");
        _app.WaitFor("Excuse me. Water?");
        // Only the return after the restart counts; staying in the unit was no resume.
        Assert.Equal(1, ScenarioManager.Instance!.CurrentSession!.Resumes);
    }

    /// <summary>The page for codes is still on its way out when the next panel comes.</summary>
    [Fact]
    public void TheMenuComesBackAlsoOnAComputerThatStutters()
    {
        ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.Pincode);
        _app.Run(2);
        ApplicationUI.Instance.OpenPanel(ApplicationUI.PanelType.UserProfile);
        _app.RunFrame();
        // One frame of 2.9 seconds, just after the second panel was asked for, is the stutter. The
        // change from one panel to the other has to survive such a jump.
        _app.RunFrame(2.9);
        _app.Run(2);
        ApplicationUI.Instance.CloseCurrentlyOpenPanel();
        _app.WaitFor("What would you like to practise?");
    }

    [Fact]
    public void AUnitEndsWithWhatToTakeAlong()
    {
        Fetch("The first minute");
        Press("The first minute", "Play");
        Dress();
        Read("Ten to ten");
        SkipUntil(() => _app.Find("Try it on the next door that somebody opens for you.") is not null);
        Assert.NotNull(_app.Find("Say the other’s name"));
        _app.Press("Continue");
        _app.WaitFor("What would you like to practise?");
    }

    [Fact]
    public void ACompletedUnitCanBeRestarted()
    {
        Fetch("Panel interview");
        Press("Panel interview", "Play");
        Dress();
        SkipToTheEnd("You’re early");

        OpenModules();
        Press("Panel interview", "Restart");
        _app.WaitFor("Begin anew?");
        _app.Run(1);
        _app.Press("Restart");
        _app.WaitFor("You’re early");
        // The unit was completed before; once it has begun anew, its progress is back at 20.
        Assert.Equal(20, UserProfileManager.Instance!.UserProfile.ModuleProgression.Get("panel-interview", null, null));
    }

    [Fact]
    public void WhoeverFollowsOnASharedDeviceCanStartAfresh()
    {
        Keys.UsageMode.Set("shared1", Layer.Volatile);
        Fetch("Panel interview");
        Press("Panel interview", "Play");
        Dress();
        SkipToTheEnd("You’re early");

        _app.WaitFor("Somebody has played here before. Was that you?");
        _app.Run(1);
        _app.Press("Start afresh");
        // The profile changes some frames after the press, so the test waits for the avatar to go
        // before it looks at the progress.
        _app.RunUntil(() => UserProfileManager.Instance is { UserProfile.CurrentAvatar: null or "" });
        Assert.False(UserProfileManager.Instance!.UserProfile.ModuleProgression.HasStartedAnyModules());
    }

    [Fact]
    public void ACodeEnteredInTheMenuOpensTheUnitsOfAClass()
    {
        // The constructor has gone on to the modules; the restart brings back the page that offers
        // to enter a code.
        _app.World.Scenes.Find<ContentSelectionSequence>()!.Restart();
        StartEnteringACode();
        // Closing the page without a code must not keep it from opening again, which JoinClass
        // does next.
        CommandsCentre.InvokeCommand(Command.CloseApplicationUIPanel);
        JoinClass();
        Assert.NotNull(_app.Find("Job interviews"));
    }

    /// <param name="isReplaced">They open another page instead.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverDoesNotWaitForTheirCodeIsNotSignedInBehindTheMenu(bool isReplaced)
    {
        _app.World.Scenes.Find<ContentSelectionSequence>()!.Restart();
        StartEnteringACode();
        // The answer takes a second, so the page is closed while the request is still under way,
        // half a second after the press.
        _backend.Faults.Add(new Fault { Path = "/auth", DelayMilliseconds = 1000 });
        _app.World.Scenes.Find<KeyboardUI>()!.OverrideText(DemoData.Codes[2]);
        _app.Press("Sign in");
        _app.Run(0.5);
        if (isReplaced)
            ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.Settings);
        else
            CommandsCentre.InvokeCommand(Command.CloseApplicationUIPanel);
        // This is real time, not the app's: frames go on for two seconds, longer than the delay of
        // one, so a late answer would have arrived before the check.
        var later = Task.Delay(2000);
        _app.RunUntil(() => later.IsCompleted);
        Assert.False(UserProfileManager.Instance!.UserSignedIn);
    }

    [Fact]
    public void AClassGetsAUnitAsItsTeacherWantsIt()
    {
        _app.World.Scenes.Find<ContentSelectionSequence>()!.Restart();
        JoinClass();
        // Without this, the learner could be led through the onboarding first.
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = true;
        _app.Press("Modules");
        Fetch("Arjun’s family");
        Press("Arjun’s family", "Play");
        _app.WaitFor("That’s me");
        _app.Run(1);
        _app.Press("That’s me");
        _app.WaitFor("Go in");
        Assert.NotNull(_app.Find("Arjun’s family"));
        // What the class has set must be in the session before the learner goes in.
        Assert.Equal("people", ScenarioManager.Instance!.CurrentSession!.GetState("topic"));
        _app.Press("Go in");
        SkipToTheEnd("No? That’s rare.");
        Assert.Empty(_app.Errors);
    }

    /// <summary>
    /// Signs in with the first demo code, typed as keystrokes, and agrees to the terms. It needs
    /// the page that offers to enter a code and ends when the learner's name is shown.
    /// </summary>
    private void JoinClass()
    {
        StartEnteringACode();
        var keyboard = UserInterface.Of(_app.World).Selection;
        foreach (char digit in DemoData.Codes[0])
            keyboard.Type(new Keystroke(Key.None, KeyModifiers.None, $"{digit}"));
        keyboard.Type(new Keystroke(Key.Enter, KeyModifiers.None, ""));
        Read("Welcome, good to see you");
        _app.WaitFor("Before you begin");
        _app.Run(1);
        _app.Press("I agree");
        _app.WaitFor("Robin");
    }

    private void StartEnteringACode()
    {
        _app.WaitFor("Enter a code");
        _app.Press("Enter a code");
        _app.WaitFor("Sign in");
        _app.Run(1);
    }

    /// <summary>
    /// Launches, connects and opens the modules, in this order. It is needed again after each
    /// restart of the app.
    /// </summary>
    private void Start()
    {
        AppSettings.Persistent.Content = ["*"];
        _app.LaunchForRegular();
        _backend.Connect();
        OpenModules();
    }

    private void OpenModules()
    {
        _app.WaitFor("What would you like to practise?");
        _app.Run(1);
        _app.Press("Continue"); // They hear once that they are not signed in.
        _app.Press("Modules");
        _app.WaitFor("The first minute");
    }

    private void Fetch(string unit)
    {
        Press(unit, "Download");
        // The download is over when the card's button reads "Play" instead of "Download".
        _app.RunUntil(() => FindOnCard(unit, "Play") is not null);
    }

    private void Press(string unit, string button)
    {
        // Several cards have buttons with the same label, so the button is looked up on the unit's
        // own card, and pressed only once it can be used.
        _app.RunUntil(() => FindOnCard(unit, button) is { IsInteractable: true });
        FindOnCard(unit, button)!.Clicked.Raise();
    }

    /// <summary>
    /// Goes from the unit's name up to its card and down to the button. It gives null as long as
    /// one of them is not there, so it can be asked in each frame.
    /// </summary>
    private Button? FindOnCard(string unit, string label) => _app.Find(unit)?.Object.FindInParents<LargeUnitItem>()
        ?.Object.FindAllInChildren<Button>().Find(button => button.Label.Value == label);

    private void Dress()
    {
        foreach (string answer in new[] { "That’s me", "Wear this" })
        {
            _app.WaitFor(answer);
            _app.Run(1);
            // A card has to be chosen before the button confirms it; the first one will do.
            _app.World.Scenes.FindAll<ChoiceCard>()[0].Clicked.Raise();
            _app.Press(answer);
        }
    }

    private void Answer(string answer, string reply)
    {
        _app.WaitFor(answer);
        _app.Run(1);
        _app.Press(answer);
        Read(reply);
    }

    /// <param name="first">What the unit begins with.</param>
    private void SkipToTheEnd(string first)
    {
        // Before the unit has begun, the sequencer may also be outside of content, and the
        // skipping would end at once.
        _app.WaitFor(first);
        SkipUntil(static () => StepSequencer.Instance is { InsideContent: false });
    }

    private void SkipUntil(Func<bool> condition)
    {
        Keys.VoiceAlternativeInput.Set(true); // Nobody is told that there is no microphone.
        // The condition also does the work: each time it is asked and not yet met, it moves the
        // unit on by one step and returns false, so that frames go on. It looks first and skips
        // afterwards, so what the caller waits for is not skipped.
        _app.RunUntil(() =>
        {
            if (condition())
                return true;
            if (StepSequencer.Instance?.CurrentStep is { Name: "again in writing" })
                _app.Press("Leave it as it is");
            else if (StepSequencer.Instance?.CurrentStep is { Name: "summary" })
                _app.Press("Continue"); // Nobody skips what to take along.
            else
                StepSequencer.Instance?.CurrentStep?.SendInterrupt();
            return false;
        });
        Keys.VoiceAlternativeInput.Unset(Layer.Volatile);
    }

    private void Read(string message)
    {
        _app.WaitFor(message);
        _app.Press("Continue");
    }

    private void Leave(string answer)
    {
        CommandsCentre.InvokeCommand(Command.LeaveModule);
        _app.WaitFor("Leave this unit?");
        _app.Run(1);
        _app.Press(answer);
        // Both answers end with all panels closed, so this wait serves staying and leaving.
        _app.RunUntil(() => !ApplicationUI.Instance!.CheckIfAnyPanelIsOpen());
    }
}

/*
 * Plays real units from the menu by pressing buttons and waiting for the texts that follow,
 * against a test backend that serves the content folder. The constructor makes the backend and
 * calls Start, which launches the app, connects the backend and waits for the menu; a test that
 * restarts the app has to call Start again. Because the tests look for the exact wording of the
 * units, a changed sentence in the content can break them.
 */
using Mirevo.Engine.Hosting;
using Mirevo.UI;
using Mirevo.UI.Commands;

namespace Mirevo.App.Tests.Sessions;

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
        // The backend was built on the app, so it goes first.
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void ALearnerPlaysAUnitLeavesItAndComesBackToTheCheckpoint()
    {
        _app.Press("The first minute");
        _app.WaitFor("Play");
        _app.Press("The first minute");
        Answer("Look for a free chair", "A good chair");
        Answer("Look at her and say good morning", "She smiles back");
        _app.WaitFor("Try it aloud");
        _app.Press("Continue");
        _app.WaitFor("“Did you find us all right?”");
        // Staying closes only the popup. The unit runs on, so the second call can ask again and
        // really leave.
        Leave("Stay");
        Leave("Leave");

        _app.WaitFor("What would you like to practise?");
        _app.Restart();
        Start();
        _app.WaitFor("Continue");
        _app.Press("The first minute");
        _app.WaitFor("The first few words");
        // This checkpoint is on the menu but cannot be pressed, unlike the one the learner has
        // reached.
        Assert.False(_app.FindButton("Who you are, in one minute")!.IsInteractable);
        _app.Press("The first few words");
        _app.WaitFor("“Did you find us all right?”");
        // One resume shows that the old session was continued after the restart and no new one
        // begun.
        Assert.Equal(1, ScenarioManager.Instance!.CurrentSession!.Resumes);
    }

    [Fact]
    public void AUnitEndsWithWhatToTakeAlong()
    {
        _app.Press("The first minute");
        _app.WaitFor("Play");
        _app.Press("The first minute");
        _app.WaitFor("Grace opens the door");
        string[] answers =
            ["Continue", "Look at her and say good morning", "“Yes, thank you. I came through the park. Is it always so quiet here?”",
            "“I look after the guests of a small hotel.”"];
        while (_app.Find("Three habits are enough to begin well.") is null)
        {
            // Presses the first entry of the array that is on the screen, so “Continue” goes
            // before any answer. One of them has to be visible on each round.
            _app.Press(Array.Find(answers, answer => _app.Find(answer) is not null)!);
            _app.Run(2);
        }
        Assert.NotNull(_app.Find("Look at people while you greet them"));
        _app.Press("Continue");
        _app.WaitFor("Completed");
    }

    [Fact]
    public void ACompletedUnitCanBeRestarted()
    {
        _app.Press("Ask back");
        _app.WaitFor("Play");
        _app.Press("Ask back");
        _app.WaitFor("“I’ve moved, finally.”");
        _app.Press("Continue");
        _app.WaitFor("“Finally?”");
        _app.Press("Continue");

        _app.WaitFor("Completed");
        _app.Press("Ask back");
        _app.WaitFor("Restart");
        _app.Press("Restart");
        _app.WaitFor("“I’ve moved, finally.”");
        // The menu showed the unit as completed before, but after the restart its progression
        // reads 50.
        Assert.Equal(50, UserProfileManager.Instance!.UserProfile.ModuleProgression.Get("active-listening", null, null));
    }

    private void Start()
    {
        // The content setting has to be in place before the launch, and the backend connects only
        // after it. “Ask back” is a unit's title, so seeing it means that the menu is ready.
        AppSettings.Persistent.Content = ["*"];
        _app.LaunchForRegular();
        _backend.Connect();
        _app.WaitFor("Ask back");
    }

    /// <summary>Answers a question and reads what comes of it.</summary>
    private void Answer(string answer, string reply)
    {
        _app.WaitFor(answer);
        _app.Run(1);
        _app.Press(answer);
        _app.WaitFor(reply);
        _app.Press("Continue");
    }

    private void Leave(string answer)
    {
        CommandsCentre.InvokeCommand(Command.LeaveModule);
        _app.WaitFor("Leave this unit?");
        _app.Run(1);
        _app.Press(answer);
        // Waits until the popup has gone, whichever answer was given, so that the next step does
        // not meet the old one.
        _app.RunUntil(() => !SystemUIManager.PopupShowing);
    }
}

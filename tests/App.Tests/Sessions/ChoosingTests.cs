using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Widgets;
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
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void ALearnerPlaysAUnitLeavesItAndComesBackToTheCheckpoint()
    {
        Press("The first minute");
        WaitFor("Play");
        Press("The first minute");
        Answer("Look for a free chair", "A good chair");
        Answer("Look at her and say good morning", "She smiles back");
        WaitFor("Try it aloud");
        Press("Continue");
        WaitFor("“Did you find us all right?”");
        Leave("Stay");
        Leave("Leave");

        WaitFor("What would you like to practise?");
        _app.Restart();
        Start();
        WaitFor("Continue");
        Press("The first minute");
        WaitFor("The first few words");
        Assert.False(Find("Who you are, in one minute")!.IsInteractable);
        Press("The first few words");
        WaitFor("“Did you find us all right?”");
        Assert.Equal(1, ScenarioManager.Instance!.CurrentSession!.Resumes);
    }

    [Fact]
    public void AUnitEndsWithWhatToTakeAlong()
    {
        Press("The first minute");
        WaitFor("Play");
        Press("The first minute");
        WaitFor("Grace opens the door");
        string[] answers =
            ["Continue", "Look at her and say good morning", "“Yes, thank you. I came through the park. Is it always so quiet here?”",
            "“I look after the guests of a small hotel.”"];
        while (!IsShown("Three habits are enough to begin well."))
        {
            Press(Array.Find(answers, IsShown)!);
            _app.Run(2);
        }
        Assert.True(IsShown("Look at people while you greet them"));
        Press("Continue");
        WaitFor("Completed");
    }

    [Fact]
    public void ACompletedUnitCanBeRestarted()
    {
        Press("Ask back");
        WaitFor("Play");
        Press("Ask back");
        WaitFor("“I’ve moved, finally.”");
        Press("Continue");
        WaitFor("“Finally?”");
        Press("Continue");

        WaitFor("Completed");
        Press("Ask back");
        WaitFor("Restart");
        Press("Restart");
        WaitFor("“I’ve moved, finally.”");
        Assert.Equal(50, UserProfileManager.Instance!.UserProfile.ModuleProgression.Get("active-listening", null, null));
    }

    private void Start()
    {
        AppSettings.Persistent.Content = ["*"];
        _app.Launch();
        _backend.Connect();
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = true;
        WaitFor("Ask back");
    }

    /// <summary>Answers a question and reads what comes of it.</summary>
    private void Answer(string answer, string reply)
    {
        WaitFor(answer);
        _app.Run(1);
        Press(answer);
        WaitFor(reply);
        Press("Continue");
    }

    private void Leave(string answer)
    {
        CommandsCentre.InvokeCommand(Command.LeaveModule);
        WaitFor("Leave this unit?");
        _app.Run(1);
        Press(answer);
        _app.RunUntil(() => !SystemUIManager.PopupShowing);
    }

    private void WaitFor(string text) => _app.RunUntil(() => IsShown(text), text);

    private bool IsShown(string text) => FindText(text) is not null;

    /// <summary>A card is pressed by the name on it.</summary>
    private void Press(string text) => Find(text)?.Clicked.Raise();

    private Button? Find(string text) => FindText(text)?.Object.FindInParents<Button>();

    private Text? FindText(string text) =>
        _app.World.Scenes.FindAll<Text>().Find(one => one.Value == text && one.Box.Canvas is not null);
}

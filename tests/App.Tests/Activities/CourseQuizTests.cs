/*
 * Plays a whole course against a test backend: signing in, failing the quiz, leaving, coming back
 * and passing it, with the questionnaire locked until then. Press does nearly all the steering by
 * the texts on the buttons, so a changed text in the content stops the test at that point.
 * OpenCourse sets the profile's progress directly instead of playing the first unit.
 */
using Mirevo.Core.Commands;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.UI;

namespace Mirevo.App.Tests.Activities;

/// <summary>Robin, whose class has a course with a quiz and a questionnaire, with our own content.</summary>
public sealed class CourseQuizTests : IDisposable
{
    /// <summary>
    /// In the order in which the quiz asks. The texts are matched as they stand on the buttons,
    /// curly quotation marks included.
    /// </summary>
    private static readonly string[] _right =
    [
        "“Good morning, Samuel. I just followed the smell of coffee.”",
        "“Yes, thank you. I came through the park. Is it always so quiet here?”",
        "I finish my sentence, look up and thank him.",
        "With something I did at work last week",
        "I stop, and look at her.",
        "She would like to hear more.",
    ];

    private readonly TestApp _app = new("deploymentOption=localhost-class");
    private readonly TestBackend _backend;

    /// <summary>
    /// The backend is built around the app before the launch and connected after it.
    /// </summary>
    public CourseQuizTests()
    {
        _backend = new TestBackend(_app, ContentFolder.Root);
        _app.LaunchForRegular();
        _backend.Connect();
    }

    /// <summary>
    /// In reverse order of creation, since the backend was made with the app.
    /// </summary>
    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void OnlyAPassedQuizOpensWhatFollows()
    {
        _app.WaitFor("Sign in");
        _app.Run(1);
        _app.World.Scenes.Find<KeyboardUI>()!.OverrideText(DemoData.Codes[0]);
        Press("Sign in", "Continue", "I agree");
        _app.WaitFor("Job interviews");
        OpenCourse();
        // The first press only downloads the unit; the same button has to be pressed again to open
        // it.
        Press("The first minute: what stuck?"); // Fetches it.
        Press("The first minute: what stuck?", "That’s me", "Continue");
        // Four right answers and two wrong ones: 4 / 6 = 66.7%, which is not enough to pass.
        Answer([.. _right.Take(4), "I apologise for talking so much.", "The talk is over."]);
        _app.WaitFor("66.7%");
        Press("Try again");
        // The second attempt is left as soon as it has begun, so the course is reopened with only
        // a failed result behind it.
        CommandsCentre.InvokeCommand(Command.LeaveModule);
        Press("Leave");
        _app.WaitFor("Job interviews");
        _app.Run(1);
        OpenCourse();
        _app.WaitFor("How was it for you?");
        Assert.False(_app.FindButton("How was it for you?")!.IsInteractable);

        // "That’s me" is not asked again on the second visit.
        Press("The first minute: what stuck?", "Continue");
        Answer(_right);
        Press("Finish");
        _app.RunUntil(() => _app.FindButton("How was it for you?") is { IsInteractable: true });
        // Two reports are expected, for the failed attempt and the passed one; the attempt that
        // was left adds none.
        _app.RunUntil(() => _backend.Log.Count(static line => line.Contains("posted", StringComparison.Ordinal)) == 2);
    }

    /// <summary>As if its first unit was played.</summary>
    private void OpenCourse()
    {
        // Without the onboarding mark and the 100 for the first unit, the course would not be in
        // the state that the test starts from. Setting them again on the second visit changes
        // nothing.
        var profile = UserProfileManager.Instance!.UserProfile;
        profile.CompletedOnboarding = true;
        profile.ModuleProgression.Set("first-minute", "first-check-0", "check", 100, isSkipped: false);
        var card = _app.Find("The first minute, with a quiz")!.Object;
        // The title itself holds no button, so this climbs from it to the nearest ancestor with
        // one beneath it. The title has to lie within such an ancestor, or the climb ends in a
        // null reference.
        while (card.FindInChildren<Button>() is null)
            card = card.Parent!;
        card.FindInChildren<Button>()!.Clicked.Raise();
    }

    private void Answer(string[] answers)
    {
        foreach (string answer in answers)
            Press(answer, "Check", "Continue");
    }

    /// <summary>Waits until each can be pressed.</summary>
    private void Press(params string[] texts)
    {
        // Being found is not enough: a button may be on screen before it answers. The pauses
        // before and after leave time for the screen to settle, so the next text is not looked for
        // on a page that is going away.
        foreach (string text in texts)
        {
            _app.RunUntil(() => _app.FindButton(text) is { AnswersToPresses: true }, text);
            _app.Run(0.6);
            _app.Press(text);
            _app.Run(0.3);
        }
    }
}

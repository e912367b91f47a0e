/*
 * Drives the application through its window from the first question about the microphone to
 * handing in a talk and the coaching after it. Nearly every step waits for a text on the screen
 * before it clicks, so the order of calls is the order in which the views appear, and a renamed
 * text stops the test there. Pictures are taken in two window sizes.
 */
using Mirevo.Engine;

namespace Mirevo.App.Tests.Roleplay;

/// <summary>A learner types their way through a talk with Mei, thinks it over with a coach, and hands in both. With pictures.</summary>
[Collection(nameof(WindowApp))]
public sealed class CoachWindowTests : IDisposable
{
    /// <summary>
    /// A folder of its own for the run. The application in the test is disposed at the end of the
    /// method, thus before Dispose deletes the folder.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-coach-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ATalkIsThoughtOverAndHandedIn()
    {
        using var app = new WindowApp(_folder, "coach") { PictureSizes = [(1024, 576), (2560, 1440)] };
        Keys.SkipOnboarding.Set(true);
        Begin(app);
        Type(app, "I am sorry, but the lorry broke down on the way.");
        app.WaitFor("Your turn");
        app.Click("End");
        Choose(app, "End the talk here?", "Leave");
        Choose(app, "Your report", "Done");

        app.See("How did the talk go?");
        app.Click("Change coach");
        app.See("Choose your coach");
        app.Click("Arjun");
        app.Click("Confirm");
        Choose(app, "Arjun", "Continue");
        Type(app, "It was harder than I had thought, honestly.");
        app.See("Your turn");
        Type(app, "I wanted to explain myself, I suppose.");
        // Has to be set before the last answer is typed, because the question about the teacher
        // follows that answer.
        UserProfileManager.Instance!.UserProfile.Type = UserProfile.UserType.Enrolled; // Others have nobody to hand it in to.
        Type(app, "I will say sorry and stop there.");
        Choose(app, "May your teacher see this?", "Hand in both");
        app.WaitFor("What would you like to practise?");
    }

    private static void Begin(WindowApp app)
    {
        Choose(app, "May we hear you?", "Go on without");
        Choose(app, "Before you begin", "I agree");
        Choose(app, "Simulators", "Simulators");
        Choose(app, "A difficult talk", "Play");
        Choose(app, "The late delivery", "The late delivery");
        Choose(app, "Who will you be?", "That’s me");
        Choose(app, "You write, the others speak", "Continue"); // Without a microphone.
        Choose(app, "Begin", "Begin");
    }

    /// <summary>
    /// Enters text without key presses: the value is set on the field and submitted directly. Other
    /// text fields may exist in the scenes but be hidden, so the first active one is taken. The
    /// second of running before it gives the field time to appear.
    /// </summary>
    private static void Type(WindowApp app, string text)
    {
        app.WaitFor("Your turn");
        app.Click("Type");
        app.Run(1);
        var field = World.Current.Scenes.FindAll<TextField>().Find(static one => one.Object.ActiveInTree)!;
        field.Value = text;
        field.OnSubmit();
        app.Run(1);
    }

    /// <summary>
    /// Waits for one text and clicks another, which may be the same, as with “Simulators”, where
    /// the button itself shows that the view is there.
    /// </summary>
    private static void Choose(WindowApp app, string question, string answer)
    {
        app.WaitFor(question);
        app.Click(answer);
    }
}

/*
 * Plays a whole day on one computer through the window, with a local backend, and checks after
 * each change of person what is still to be seen. Two apps run one after the other on the same
 * folder, so the second meets whatever the first has stored. The helpers find things by their
 * visible text and run frames while they wait. With fails on, first requests are refused, so the
 * steps that talk to the backend are made to be tried twice.
 */
using Mirevo.Analysis.Reports;
using Mirevo.Backend;
using Mirevo.Documents;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.App.Tests.Menus;

/// <summary>
/// One computer: somebody practises without an account, is Sam, who brings slides, and leaves. A guest brings others, hands in an
/// answer and plays two units. Then Robin comes. Everybody finds their own things and nothing else. With pictures.
/// </summary>
[Collection(nameof(WindowApp))]
public sealed class SeveralPeopleTests : IDisposable
{
    /// <summary>To what a unit asks on the way.</summary>
    private static readonly string[] _answers = ["Leave it as it is", "Wear this"];

    /// <summary>
    /// Shared by both apps of a case and new for each case, so nothing comes over from another one.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-several-").FullName;
    private readonly HttpClient _web = new(WebAccess.MakeHandler());

    /// <summary>
    /// Looked up anew at each reading, as the profile behind it changes whenever somebody signs in
    /// or out.
    /// </summary>
    private static string? Avatar => UserProfileManager.Instance!.UserProfile.CurrentAvatar;

    public void Dispose()
    {
        _web.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <param name="fails">Each request to the backend fails the first time.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EverybodyFindsTheirOwnThingsAndNothingElse(bool fails)
    {
        // This app is closed at the end of its using, before the next one opens the same folder.
        using (var app = new WindowApp(_folder, $"several people {fails}", "deploymentOption=localhost-demo"))
            BeSam(app, fails);
        using (var app = new WindowApp(_folder, $"several people {fails} 2", "deploymentOption=localhost-class"))
            BeAGuestAndRobin(app, fails);
    }

    private void BeSam(WindowApp app, bool fails)
    {
        Keys.SkipOnboarding.Set(true);
        Choose(app, "May we hear you?", "Go on without");
        Choose(app, "Before you begin", "I agree");
        app.Click("Modules");
        Play(app);
        // Remembered from before there was an account, to show below that Sam has taken it along.
        string? avatar = Avatar;

        // Switched on only now, so the practice without an account runs undisturbed, and signing
        // in is the first step that has to cope with it.
        if (fails)
            World.Current.Services.Get<LocalBackend>().Faults!.FailEachOnce();
        app.Click("Enter a code");
        Enter(app, DemoData.Codes[2], fails);
        app.See("Is this yours, too?");
        app.Click("Yes, take it along");
        Choose(app, "Welcome, good to see you", "Continue");
        app.WaitFor("What would you like to practise?");
        Assert.Equal(("sam", avatar), (UserProfileManager.Instance!.UserProfile.ID, Avatar));
        app.Click("Modules");
        app.See("Under way");
        Bring(app, "sams talk.pdf");
        app.Run(40); // Whatever has failed is sent again.

        SignOut(app);
        Choose(app, "Before you begin", "I agree"); // It may be somebody else.
        app.WaitFor("What would you like to practise?");
        app.Click("Modules");
        // What was practised without an account has moved to Sam. Had it only been copied, the
        // unit would still be under way here and the avatar would be set.
        app.See("Not started");
        Assert.False(app.Shows("Under way"));
        Assert.Null(Avatar);
    }

    private void BeAGuestAndRobin(WindowApp app, bool fails)
    {
        Keys.SkipOnboarding.Set(true);
        Choose(app, "May we hear you?", "Go on without");
        app.WaitFor("Sign in");
        if (fails)
            World.Current.Services.Get<LocalBackend>().Faults!.FailEachOnce();
        app.Click("Continue as a guest");
        // The first click is refused and leads back to the same page, so the same button is
        // clicked once more.
        if (fails)
        {
            Choose(app, "That did not work", "OK");
            app.Click("Continue as a guest");
        }
        Choose(app, "Before you begin", "I agree");
        app.Click("Modules");
        app.See("Not started");
        // Bring first checks that no slides are listed, so Sam's would be noticed here.
        Bring(app, "guests talk.pdf");
        string answer = HandIn(app);
        Play(app);
        string? avatar = Avatar;
        Assert.Equal(UserProfile.UserType.Guest, UserProfileManager.Instance!.UserProfile.Type);
        app.Click("Modules");
        app.See("Under way");
        FinishUnit(app);
        // Finishing the unit must not change the avatar chosen at its start, nor must starting the
        // next one below.
        Assert.Equal(avatar, Avatar);
        app.Click("Modules");
        app.WaitFor("All modules");
        app.ClickIcon("chevron_right");
        app.Click("Play"); // The next one.
        // The avatar is compared only once the steps of the next unit are running, not while it
        // still loads.
        Wait(app, static () => StepSequencer.Instance is { InsideContent: true });
        Assert.Equal(avatar, Avatar);
        ScenarioManager.Instance!.LeaveModule();
        app.WaitFor("What would you like to practise?");
        SignOut(app);
        app.See("Sign out without saving?"); // Their profile behind it has a button of that name, too.
        // Picked by its layer and pressed by its index, since the text of the button is there
        // twice.
        World.Current.Scenes.FindAll<DialogUI>().Single(static one => one.Layer == PopupUI.Layers.System).SimulateButtonClick(0);

        Enter(app, DemoData.Codes[0], fails);
        Choose(app, "Welcome, good to see you", "Continue");
        Choose(app, "Before you begin", "I agree");
        app.See("Job interviews");
        Assert.False(app.Shows("Under way"));
        Assert.Null(Avatar);
        // Asked of the backend again, so this doesn't merely look at a list that was emptied on
        // signing out.
        Assert.Empty(ListSlides(app));
        Assert.NotEqual(answer, ReportManager.Instance!.CurrentReport?.Id); // Whoever knows it could read what the guest has answered.
    }

    /// <summary>Some of "The first minute", and back to the menu.</summary>
    private static void Play(WindowApp app)
    {
        app.Click("Play");
        Choose(app, "Who will you be?", "That’s me");
        app.WaitFor("What will you wear?");
        // Waits for at least two passed checkpoints, so that there is progress to be found as
        // "Under way" later.
        Wait(app, static () => ScenarioManager.Instance!.CurrentSession is { PassedCheckpoints.Count: > 1 });
        ScenarioManager.Instance!.LeaveModule();
        app.WaitFor("What would you like to practise?");
    }

    /// <summary>The rest of it.</summary>
    private static void FinishUnit(WindowApp app)
    {
        const string LastWords = "Try it on the next door that somebody opens for you.";
        app.Click("Play");
        app.Click("Still or sparkling?");
        Keys.VoiceAlternativeInput.Set(true); // Nobody is told that there is no microphone.
        Wait(app, () => app.Shows(LastWords));
        Keys.VoiceAlternativeInput.Unset(Layer.Volatile);
        Choose(app, LastWords, "Continue");
        app.See("What would you like to practise?");
    }

    /// <summary>Steps of a unit that can be skipped are.</summary>
    private static void Wait(WindowApp app, Func<bool> condition)
    {
        // The condition is checked before each round. A thousand rounds of at least 0.2 make 200
        // of the app's seconds or more; if they run out, the assertion at the end fails the test.
        for (int i = 0; i < 1000 && !condition(); i++)
        {
            // A question comes before skipping: an interrupt is sent only while none of the known
            // answers is on show.
            if (_answers.FirstOrDefault(app.Shows) is { } answer)
            {
                app.Click(answer);
                // Without this the next round could find the same answer still on show and click
                // it a second time.
                for (int wait = 0; wait < 50 && app.Shows(answer); wait++)
                    app.Run(0.1); // The panel closes.
            }
            else if (StepSequencer.Instance is { InsideContent: true } steps)
                steps.CurrentStep?.SendInterrupt();
            app.Run(0.2);
        }
        Assert.True(condition());
    }

    private static void Enter(WindowApp app, string code, bool fails)
    {
        Type();
        if (!fails)
            return;
        // Type is not called again: "Back" has to lead to a page that still has the digits, so
        // "Sign in" alone is enough.
        Choose(app, "That did not work", "Back");
        app.Click("Sign in");

        void Type()
        {
            app.WaitFor("Sign in");
            foreach (char digit in code)
                app.Click($"{digit}");
            app.Click("Sign in");
        }
    }

    private static void SignOut(WindowApp app)
    {
        app.ClickIcon("menu");
        app.Click("Your profile");
        app.See("Sign out");
        app.Click("Sign out");
        // Only gives the app time and doesn't check that anybody is signed out, because a guest is
        // asked a question first, which the caller answers.
        app.Run(2);
    }

    private static T Finish<T>(WindowApp app, Task<T> task)
    {
        // The app has to be run while waiting, as work that continues on its frames would
        // otherwise stand still. GetResult then throws the task's own exception, not one wrapped
        // around it.
        while (!task.IsCompleted)
            app.Run(0.1);
        return task.GetAwaiter().GetResult();
    }

    private static string[] ListSlides(WindowApp app)
    {
        for (int i = 0; i < 2; i++) // The first time may fail.
        {
            // Only its completion is looked at, not its result, so a failed first request doesn't
            // throw and the second round can make up for it.
            var list = DocumentManager.Instance!.GetUserDocumentsFromServerAsync([], default);
            while (!list.IsCompleted)
                app.Run(0.1);
        }
        return [.. DocumentManager.Instance!.UserDocumentsOnServer.Select(static document => document.Name!)];
    }

    /// <summary>On the page that the browser shows.</summary>
    private void Bring(WindowApp app, string name)
    {
        Assert.Empty(ListSlides(app));
        // The first request may give null; only then is there a second one.
        string? address = Finish(app, DocumentManager.FindUploadPageAsync("documents/upload"))
            ?? Finish(app, DocumentManager.FindUploadPageAsync("documents/upload"));
        var page = Finish(app, Open(new Uri(address!)));
        // Posts again only while nothing is listed. If the first post has arrived, the loop ends
        // after it, so the list below has the name once and not twice.
        for (int i = 0; i < 2 && ListSlides(app).Length == 0; i++)
        {
            // A new form for each round, since the content of a request is used up by sending it.
            using var form = new MultipartFormDataContent { { new ByteArrayContent(Documents.SamplePdf.Make()), "file", name } };
            Finish(app, _web.PostAsync(page, form));
        }
        Assert.Equal([name], ListSlides(app));

        // Whoever sees an error loads the page again.
        async Task<Uri> Open(Uri address)
        {
            var reply = await _web.GetAsync(address);
            // The address after any redirects. Trying again and posting the form both go there and
            // not to the address first given.
            var reached = reply.RequestMessage!.RequestUri!;
            return reply.IsSuccessStatusCode ? reached : await Open(reached);
        }
    }

    /// <returns>The id of what was handed in.</returns>
    private static string HandIn(WindowApp app)
    {
        var reports = ReportManager.Instance!;
        reports.Initialise();
        // Tried a second time only if the first was refused, so one answer is not handed in twice.
        if (!Finish(app, reports.PostSubmission(0)))
            Assert.True(Finish(app, reports.PostSubmission(0)));
        string id = reports.CurrentReport!.Id!;
        // Reads it back under its id, which shows that whoever is signed in now can see it. The
        // second call is made only if the first gives false.
        Assert.True(Finish(app, reports.GetSubmission(id)) || Finish(app, reports.GetSubmission(id)));
        return id;
    }

    private static void Choose(WindowApp app, string question, string answer)
    {
        app.WaitFor(question);
        app.Click(answer);
    }
}

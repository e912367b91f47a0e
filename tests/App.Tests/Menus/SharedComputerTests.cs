/*
 * Takes two learners through one run of the app and checks that the second sees nothing of the
 * first. The app is not restarted between them, so what is kept in memory has to go as well as
 * what is stored. Each helper plays one part of the visit and ends on the page where the next one
 * begins, so their order matters. After SwitchToFrench the texts to look for are French, and they
 * stay so for the second learner.
 */
using Mirevo.Avatars;
using Mirevo.LocalServices;

namespace Mirevo.App.Tests.Menus;

/// <summary>Robin practises, pauses and signs out; then Kim uses the same computer. With every click, and pictures.</summary>
[Collection(nameof(WindowApp))]
public sealed class SharedComputerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-shared-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void KimFindsNothingOfRobins()
    {
        using var app = new WindowApp(_folder, "shared computer", "deploymentOption=localhost-class")
        {
            PictureSizes = [(1024, 576), (2560, 1440)],
        };
        Keys.SkipOnboarding.Set(true);
        Choose(app, "May we hear you?", "Go on without");
        // The label of the button is passed on, because the same helper is used in French below.
        SignIn(app, DemoData.Codes[0], "Sign in");
        Choose(app, "Welcome, good to see you", "Continue");
        Choose(app, "Before you begin", "I agree");
        PlayHalfAUnit(app);
        Pause(app);
        Leave(app);
        SwitchToFrench(app);
        SignOut(app);

        SignIn(app, DemoData.Codes[4], "Se connecter");
        Choose(app, "Bienvenue, ravis de vous voir", "Continuer");
        Choose(app, "Avant de commencer", "J’accepte");
        Choose(app, "Partager ce que vous faites avec votre classe", "J’accepte");
        app.See("Speeches");
        // Looked for only after something of the new page is there; on a page still loading, a
        // missing name would show nothing. The checks below keep to the same order.
        Assert.False(app.Shows("Robin"));
        app.Click("Kim");
        app.See("Votre profil");
        Assert.True(app.Shows("dans la classe <b>Speeches</b>"));
        Assert.False(app.Shows("Robin"));
        app.ClickIcon("close");
        app.Click("Modules");
        app.See("Pas encore commencé");
        Assert.False(app.Shows("En cours"));
    }

    private static void PlayHalfAUnit(WindowApp app)
    {
        OpenCourse(app);
        app.Click("Play");
        app.WaitFor("The first minute");
        app.Click("The first minute");
        Choose(app, "Who will you be?", "That’s me");
        Choose(app, "What will you wear?", "Wear this");
        Choose(app, "Ten to ten", "Continue");
        // What is said has to match one of the offered answers letter by letter, as it is found by
        // its text.
        Say(app, "Good morning, Grace. I walked round the building three times.");
        Choose(app, "“Three times”", "Continue");
        Say(app, "Late, but the driver told us why. Does he always do that?");
        Choose(app, "“The driver told us why”", "Continue");
    }

    private static void Pause(WindowApp app)
    {
        // The same sentence is awaited before and after the pause, which shows that the unit goes
        // on where it stopped.
        app.See("Sit where you like.");
        app.ClickIcon("pause");
        app.See("Paused");
        app.Click("Go to a quiet place");
        app.See("Breathe");
        app.Click("Back to the pause");
        Choose(app, "Paused", "Go on");
        app.See("Sit where you like."); // She finishes her sentence.
    }

    private static void Leave(WindowApp app)
    {
        app.ClickIcon("menu");
        app.See("Leave this unit");
        app.Click("Leave this unit");
        app.See("Leave this unit?");
        app.Click("Leave"); // In the middle of a sentence.
        // Waits for the course page first, so that the session and the avatars are checked once
        // the unit has really been left.
        OpenCourse(app);
        Assert.Null(ScenarioManager.Instance!.CurrentSession);
        // The learner's own avatar may stay loaded; those of the others may not.
        Assert.Empty(AvatarManager.Instance!.GetLoadedAvatars(includeUser: false));
        app.See("Under way");
    }

    private static void SwitchToFrench(WindowApp app)
    {
        app.ClickIcon("menu");
        app.See("Settings");
        app.Click("Settings");
        app.See("Stay signed in");
        // The list shows the language in use, so clicking its name opens it.
        app.Click("English");
        app.Click("Français");
        app.Click("Apply");
        // The page behind the panel has to be in French, too, without being opened again.
        app.See("Voici ce que votre classe travaille.");
    }

    private static void SignOut(WindowApp app)
    {
        app.ClickIcon("menu");
        app.Click("Votre profil");
        app.See("Se déconnecter");
        // Shows that the profile does give the name in this form. Without that, not finding it for
        // the next learner would prove little.
        Assert.True(app.Shows("<b>Robin</b>"));
        app.Click("Se déconnecter");
    }

    /// <summary>The first task of Robin's class; the page opens on the next one to play.</summary>
    private static void OpenCourse(WindowApp app)
    {
        // The wait happens once, before the first check. Then it goes back one task at a time, and
        // runs the app for 0.6 after each click so that the page can move before it is looked at
        // again.
        for (app.WaitFor("Job interviews"); !app.Shows("Your first interview"); app.Run(0.6))
            app.ClickIcon("chevron_left");
    }

    private static void SignIn(WindowApp app, string code, string button)
    {
        app.WaitFor(button);
        foreach (char digit in code)
            app.Click($"{digit}");
        app.Click(button);
    }

    /// <summary>
    /// The offered answer is both what is waited for and what is clicked.
    /// </summary>
    private static void Say(WindowApp app, string answer) => Choose(app, answer, answer);

    private static void Choose(WindowApp app, string question, string answer)
    {
        app.WaitFor(question);
        app.Click(answer);
    }
}

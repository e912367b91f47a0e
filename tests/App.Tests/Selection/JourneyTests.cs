namespace Mirevo.App.Tests.Selection;

/// <summary>A new learner, from the start of the application to their progress on a card, with every click and picture.</summary>
public sealed class JourneyTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-journey-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ANewLearnerChoosesPlaysLeavesAndComesBack()
    {
        using (var app = new WindowApp(_folder, "first day"))
        {
            Begin(app);
            LearnHowItWorks(app);
            PlayAndLeave(app);
        }
        using (var app = new WindowApp(_folder, "second day"))
            GoOn(app);
    }

    private static void Begin(WindowApp app)
    {
        app.See("May we hear you?");
        app.Click("Go on without");
        app.See("Before you begin");
        app.Click("I agree");

        app.See("What would you like to practise?");
        int before = app.Clicks;
        app.Click("Continue");
        app.Click("Modules");
        app.See("The first minute");
        app.Click("Download");
        app.See("Ready to play");
        app.Click("Play");
        app.See("You sit across from them");
        Assert.InRange(app.Clicks - before, 1, 5);
    }

    private static void LearnHowItWorks(WindowApp app)
    {
        app.Click("Continue");
        app.See("Before we begin: who will you be?");
        app.Click("That’s me");
        app.See("What will you wear?");
        app.ClickPicture();
        app.Click("Wear this");
        app.See("Take your time");
        app.Click("Continue");
        app.See("Leave whenever you like");
        app.Click("Continue");
    }

    private static void PlayAndLeave(WindowApp app)
    {
        app.See("Grace opens the door");
        app.Click("Look at her and say good morning");
        app.See("She smiles back");
        app.Click("Continue");
        app.See("Try it aloud");
        app.Click("Continue");
        app.See("“Did you find us all right?”");
        app.ClickIcon("menu");
        app.See("Leave this unit");
        app.Click("Leave this unit");
        app.See("Leave this unit?");
        app.Click("Leave");
        app.See("What would you like to practise?");
    }

    private static void GoOn(WindowApp app)
    {
        app.See("May we hear you?");
        app.Click("Go on without");
        app.See("You are not signed in. Your progress stays on this computer.");
        app.Click("Continue");
        app.Click("Modules");
        app.See("Under way");
        app.Click("Play");
        app.See("Who you are, in one minute");
        app.Click("The first few words");
        app.See("“Did you find us all right?”");
    }
}

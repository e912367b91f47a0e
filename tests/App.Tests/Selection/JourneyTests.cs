/*
 * Takes one learner through two runs of the windowed app, which share nothing but a temporary
 * folder. Begin, LearnHowItWorks and PlayAndLeave make up the first day, and GoOn is the second;
 * each begins on the page where the one before it ended, so their order is fixed. The collection
 * keeps the test from running beside others that belong to it.
 */
namespace Mirevo.App.Tests.Selection;

/// <summary>A new learner, from the start of the application to their progress on a card, with every click and picture.</summary>
[Collection(nameof(WindowApp))]
public sealed class JourneyTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-journey-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ANewLearnerChoosesPlaysLeavesAndComesBack()
    {
        // The first app is closed before the second opens, so the second day knows only what was
        // saved.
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
        app.Click("Modules");
        app.See("The first minute");
        app.Click("Play");
        app.See("Before your first talk, you choose who you are, and meet two people. Then it begins.");
        app.See("Hi. It’s your first day, isn’t it? I’m Lena.");
    }

    private static void LearnHowItWorks(WindowApp app)
    {
        app.See("Before we begin: who will you be?");
        app.Click("That’s me");
        app.See("What will you wear?");
        app.Click("Wear this");
        Say(app, "You choose. You know your way around.");
        Say(app, "Good morning, Walter. Come in.");
    }

    private static void PlayAndLeave(WindowApp app)
    {
        app.See("Ten to ten");
        app.Click("Continue");
        // The nine are two before the menu, "Modules" and "Play", avatar and clothes, two answers,
        // and this "Continue". A further question on the way would make it ten.
        Assert.Equal(9, app.Clicks); // Whoever chose a unit wants to meet the people in it.
        Say(app, "Good morning, Grace. I walked round the building three times.");
        app.See("“Three times”");
        app.Click("Continue");
        Say(app, "Late, but the driver told us why. Does he always do that?");
        app.See("“The driver told us why”");
        app.Click("Continue");
        app.Run(1.5); // The scene changes, and it is dark.
        app.ClickIcon("menu");
        app.See("Leave this unit");
        app.Click("Leave this unit");
        app.See("Leave this unit?");
        app.Click("Leave");
        app.See("What would you like to practise?");
    }

    private static void GoOn(WindowApp app)
    {
        app.See("What would you like to practise?"); // Nothing is asked twice.
        app.Click("Modules");
        app.See("Under way");
        app.Click("Play");
        app.See("Who you are");
        app.Click("Still or sparkling?"); // The clothes still suit the occasion.
        app.See("Not on that one. It squeaks.");
    }

    /// <summary>
    /// Waits for the answer to be seen before clicking, because it appears only when the talk has
    /// come that far.
    /// </summary>
    private static void Say(WindowApp app, string answer)
    {
        app.See(answer);
        app.Click(answer);
    }
}

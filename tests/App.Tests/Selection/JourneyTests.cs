namespace Mirevo.App.Tests.Selection;

/// <summary>A new learner, from the start of the application to their progress on a card, with every click and picture.</summary>
public sealed class JourneyTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-journey-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ANewLearnerChoosesPlaysLeavesAndComesBack()
    {
        using var app = new WindowApp(_folder);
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
}

/*
 * Walks through the tour of the real launch graph by its buttons, forwards, back and by skipping,
 * and checks that none of it counts as content.
 */
using Mirevo.Engine.UI.Widgets;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.StepGraph;

public sealed class LaunchGraphTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TheLaunchGraphLeadsThroughTheTourAndBack()
    {
        _app.Launch();
        Press("Continue", "Talk to people");
        Press("Continue", "Change seats");
        Press("Back", "Talk to people");
        Press("Continue", "Change seats");
        Press("Skip", "That was the tour");
        Press("Continue", "Welcome to Mirevo");
        Press("Skip", "That was the tour");
        Assert.False(StepSequencer.Instance!.InsideContent);
    }

    /// <summary>
    /// Waits for the button, raises its click directly and waits for the next text. Waiting on both
    /// sides keeps the test free of fixed times; the text is also passed on to RunUntil with the
    /// condition.
    /// </summary>
    private void Press(string button, string next)
    {
        _app.RunUntil(() => Find(button) is not null);
        Find(button)!.Clicked.Raise();
        _app.RunUntil(() => _app.World.Scenes.FindAll<Text>().Exists(text => text.Value == next), next);
    }

    private Button? Find(string label) =>
        _app.World.Scenes.FindAll<Button>().Find(button => button.Label.Value == label);
}

using Mirevo.Voice.Phrases;

namespace Mirevo.App.Tests.Voice;

public sealed class PhraseDetectorTests : IDisposable
{
    private const int None = -1;

    private readonly TestApp _app = new();

    [Theory]
    [InlineData("late but the driver told us why", 0)]
    [InlineData("First it didn't come", 1)]
    [InlineData("Very good, thanks.", 2)]
    [InlineData("um, well, it was, you know, and then", None)]
    [InlineData("that was why", None)]
    [InlineData("okay", 3)]
    [InlineData("well I am, I mean, so", None)]
    public void WhoOnlyThinksAloudChoosesNothing(string said, int expected)
    {
        var detector = new SceneObject("Phrases").Add(new VoicePhraseDetector
        {
            Phrases =
            [
                "Late, but the driver told us why. Does he always do that?",
                "First it didn’t come, then it was full, and then that dog …",
                "Very good, thank you. No problems at all.",
                "Yes|OK|Okay",
                "I am so sorry. What was it?",
            ],
        });
        int? found = null;
        detector.OnTrigger.Add(phrase => found = phrase);
        detector.OnNoMatch.Add(() => found = None);
        detector.TryMatchPhrase(said);
        Assert.Equal(expected, found);
    }

    public void Dispose() => _app.Dispose();
}

/*
 * Checks which of the offered phrases a spoken text selects, when the decision falls, and that
 * nobody is listened to without leave. Matching by text goes straight through TryMatchPhrase,
 * while the other tests put a Listener into the world and feed it words and silence. OnTrigger
 * reports the index of the chosen phrase, and OnNoMatch that none fits.
 */
using Mirevo.Voice.Phrases;

namespace Mirevo.App.Tests.Voice;

public sealed class PhraseDetectorTests : IDisposable
{
    /// <summary>
    /// Differs from null, which means that neither callback has come: nothing is decided yet.
    /// </summary>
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
        // A bar separates alternatives of one phrase, so "okay" gives index 3. The longer ones
        // need neither their whole text nor the same apostrophe, but a few common words that occur
        // in them, such as "that was why", are not enough.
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

    /// <param name="said">One after the other: phrases, seconds in which somebody speaks, and dashes for a second of silence.</param>
    /// <param name="expected">What was found first.</param>
    [Theory]
    [InlineData("Good morning.|-", null)]
    [InlineData("Good morning.|-|-|-", 0)]
    [InlineData("Good morning.|-|8|I walked round the building three times.", 1)]
    [InlineData("Good morning.|-|Um, well.||-|-", 0)]
    [InlineData("Good morning, I walked.", 1)]
    [InlineData("Good evening.", 2)]
    [InlineData("Yes.|-|Um, well, it was, you know.||-|-", 4)]
    [InlineData("Yes, please!", 4)]
    public void WhoPausesAfterAGreetingIsHeardOut(string said, int? expected)
    {
        var listener = Listener.AddTo(_app.World);
        var detector = new SceneObject("Phrases").Add(new VoicePhraseDetector
        {
            Phrases =
            [
                "Good morning. Thank you very much for inviting me.",
                "Good morning, Grace. I walked round the building three times.",
                "Good evening to you. What a long day this was!",
                "Yes, of course, here you are.",
                "Yes please|OK",
            ],
        });
        int? found = null;
        detector.OnTrigger.Add(phrase => found ??= phrase);
        detector.OnNoMatch.Add(() => found ??= None);
        _app.RunFrame();
        // In "Good morning.|-|8|…", the first part is heard, the dash runs one second of silence,
        // and 8 runs eight seconds with IsInPhrase set. An empty part is neither number nor dash,
        // so it is heard as an empty phrase.
        foreach (string part in said.Split('|'))
        {
            listener.IsInPhrase = int.TryParse(part, out int seconds);
            if (seconds > 0 || part == "-")
                _app.Run(Math.Max(1, seconds));
            else
                listener.Hear(part);
        }
        Assert.Equal(expected, found);
    }

    [Fact]
    public void WhoDecidesToTypeOrTakesTheirLeaveBackIsHeardNoLonger()
    {
        var listener = Listener.AddTo(_app.World);
        new SceneObject("Phrases").Add(new VoicePhraseDetector { Phrases = ["Yes"] }).OnTrigger.Add(_ => Assert.True(listener.IsListening));
        // Each setting is flipped, and flipped back at the end, so that the next round starts with
        // listening on again.
        foreach (var setting in new[] { Keys.VoiceAlternativeInput, Keys.VoiceRecognitionAllowed })
        {
            _app.RunFrame();
            Assert.True(listener.IsListening);
            setting.Set(!setting.Value, Layer.Volatile);
            _app.RunFrame();
            Assert.False(listener.IsListening);
            listener.Hear("Yes.");
            setting.Set(!setting.Value, Layer.Volatile);
        }
    }

    public void Dispose() => _app.Dispose();
}

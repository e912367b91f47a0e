/*
 * Plays sound made of ones and zeros to a PhraseListener and checks where it begins, ends and cuts
 * phrases. Ears stands in for both the voice detector and the recogniser, and answers with the
 * length of what it was given, so that the text shows which sound arrived. The events fill three
 * lists, which are new for each test. Recognition runs beside hearing, so a test either waits for
 * a condition or awaits End before it counts. The last tests check the handling of recognised
 * words without a listener.
 */
using Mirevo.LocalServices.Speech;
using Whisper.net;

namespace Mirevo.LocalServices.Tests;

/// <summary>Where phrases begin and end, and what becomes of what is understood.</summary>
public sealed class PhraseTests : IAsyncDisposable
{
    /// <summary>
    /// Samples per second, by which Hear turns seconds into samples and Ears turns them back.
    /// </summary>
    private const int Rate = PhraseListener.Rate;

    private readonly Ears _ears = new();
    private readonly PhraseListener _listener;
    private readonly List<(double Start, double End, string Text)> _phrases = [];
    private readonly List<string> _between = [];
    private readonly List<double> _starts = [];

    public PhraseTests()
    {
        _listener = new PhraseListener(_ears, () => _ears);
        // The same event reports two things: with an empty text only that a phrase has begun,
        // otherwise what has been understood so far.
        _listener.Understood += (start, text) => text.Length > 0 ? Add(_between, text) : Add(_starts, start);
        _listener.Ended += (start, end, phrase) => Add(_phrases, (start, end, phrase.Text));
    }

    public ValueTask DisposeAsync() => _listener.DisposeAsync();

    /// <param name="sounds">Seconds of voice and of silence in turn.</param>
    /// <param name="phrases">How many there are.</param>
    [Theory]
    [InlineData(new[] { 0.1, 1 }, 0)]
    [InlineData(new[] { 0.2, 1 }, 1)]
    [InlineData(new[] { 1, 0.4, 1, 0.1, 1, 1 }, 1)]
    [InlineData(new[] { 1, 0.6, 1, 1 }, 2)]
    public async Task HalfASecondOfSilenceEndsAPhrase(double[] sounds, int phrases)
    {
        // A tenth of a second of voice is no phrase, two tenths are. Pauses of 0.4 and 0.1 seconds
        // keep a phrase together and 0.6 splits it. Each case ends in a second of silence, so the
        // last phrase is over before End.
        await Hear(sounds);
        Assert.False(_listener.IsInPhrase);
        await _listener.End();
        Assert.Equal(phrases, _phrases.Count);
    }

    [Fact]
    public async Task ThePhraseIsKnownOnceItHasEnded()
    {
        await Hear(1, 0.3);
        await WaitFor(() => _between.Count == 1);
        // Zero seconds of voice come first, so this only lengthens the pause to 0.6 seconds. The
        // text found at 0.3 is then used for the phrase.
        await Hear(0, 0.3);
        await WaitFor(() => _phrases.Count == 1);
        Assert.Equal((1, _between[0]), (_ears.Looks, _phrases[0].Text)); // Nobody looked once more.
    }

    [Fact]
    public async Task ABeginningIsToldBeforeAnythingIsUnderstood()
    {
        await Hear(0, 1, 0.3);
        await WaitFor(() => _starts.Count == 1);
        // The voice sets in at 1.0, but the phrase begins about 0.3 seconds earlier.
        Assert.Equal(0.7, _starts[0], 0.05);
        Assert.Equal(0, _ears.Looks);
        await Hear(1, 1, 0.3, 1);
        await _listener.End();
        Assert.Equal((2, 2), (_starts.Count, _phrases.Count));
    }

    [Fact]
    public async Task WhatComesLateIsLeftOutAndKeepsNobodyFromHearing()
    {
        _ears.IsSlow = true;
        // The look in this pause hangs until it is cancelled, and its text must appear nowhere.
        await Hear(3, 0.2, 1); // Only looks in between.
        await WaitFor(() => _ears.Looks == 1);
        _ears.IsSlow = false;
        await Hear(0, 1);
        await _listener.End();
        // 3 + 0.2 + 1 seconds were played before the last silence, so 0.3 seconds of that silence
        // belong to the phrase.
        Assert.Equal("4.5 s", Assert.Single(_phrases).Text);
        Assert.Equal(["4.5 s"], _between);
    }

    /// <summary>The pause that ends a phrase grows shorter meanwhile, down to the one at which somebody looks.</summary>
    [Fact]
    public async Task HoweverLongAPhraseIsItIsUnderstood()
    {
        // From 8 to 18.75 seconds in quarters, which makes 44 phrases.
        for (double length = 8; length < 19; length += 0.25)
            await Hear(length, 1);
        await _listener.End();
        Assert.Equal(44, _phrases.Count);
        Assert.DoesNotContain(_phrases, static phrase => phrase.Text.Length == 0);
    }

    [Fact]
    public async Task WhoeverSpeaksOnAndOnIsCutWhereTheyBreathe()
    {
        // A minute in which each breath of 0.1 seconds is too short to end a phrase. The zero
        // keeps voice and silence in turn.
        await Hear([.. Enumerable.Repeat<double[]>([1.9, 0.1], 30).SelectMany(static breath => breath), 0, 1]);
        await _listener.End();
        Assert.InRange(_phrases.Count, 3, 6);
        // Breaths lie between 1.9 and 2.0 of every two seconds. An end at 11.95 gives 12.05 % 2 =
        // 0.05, which is in range. The last phrase ends in the long silence and is left out.
        Assert.All(_phrases.SkipLast(1), static phrase => Assert.InRange((phrase.End + 0.1) % 2, 0, 0.15));
        Assert.All(_phrases.Zip(_phrases.Skip(1)), static two => Assert.InRange(two.Second.Start - two.First.End, -0.1, 0.05)); // Nothing is lost or heard twice.
    }

    [Theory]
    [InlineData(" [BLANK_AUDIO]", "")]
    [InlineData(" *Sous-titres de la fin*", "")]
    [InlineData(" ♪ ♪", "")]
    [InlineData(" (door slams) Yes. [Subscribe to the channel!]", "Yes.")]
    [InlineData(" ...", "")]
    [InlineData(" Ça va ? Oui !", "Ça|va\u00A0?|Oui\u00A0!")]
    [InlineData(" Ça va\u00A0? Être là.", "Ça|va\u00A0?|Être|là.")]
    public void SoundsAreNoWordsAndSignsBelongToThem(string written, string words)
    {
        // Builds tokens such as a model returns: a new one at each space and closing bracket, and
        // Ê in two unreadable halves, as its two bytes may be split. The letter can then only come
        // from the whole text, which is passed along.
        var tokens = written.Replace(" ", "| ").Replace("]", "|]").Replace("Ê", "|\uFFFD|\uFFFD").Split('|', StringSplitOptions.RemoveEmptyEntries)
            .Select(static text => new WhisperToken { Text = text });
        Assert.Equal(words, string.Join('|', WhisperWords.Read([new WhisperToken { Text = "[_BEG_]" }, .. tokens], written).Select(static word => word.Text)));
    }

    /// <summary>
    /// Four times in a row is a repetition, for one word or several; three times "no" before other
    /// words is not.
    /// </summary>
    [Theory]
    [InlineData("and water and water and water and water", true)]
    [InlineData("Thank you. Thank you. Thank you. Thank you.", true)]
    [InlineData("No, no, no, I said no.", false)]
    public void WhoeverRepeatsThemselvesIsNoticed(string text, bool isRepetition) =>
        Assert.Equal(isRepetition, WhisperWords.AreRepeated(text));

    [Fact]
    public async Task WhoSaysAWordFourTimesIsHeard()
    {
        const string Said = "No, no, no, no!";
        string model = Path.GetTempFileName();
        TinyWhisperModel.Write(model, $" {Said}");
        using var factory = WhisperFactory.FromPath(model);
        using var recogniser = new WhisperRecogniser(factory, "en", static () => { });
        // The sound is a second of zeros, so the words come from the model written above. They
        // must arrive whole, without the leading space.
        Assert.Equal(Said, (await recogniser.Look(new short[Rate], isPause: true, ["yes", "no"], CancellationToken.None)).Text);
        File.Delete(model);
    }

    private static Task Add<T>(List<T> list, T item)
    {
        list.Add(item);
        return Task.CompletedTask;
    }

    private static async Task WaitFor(Func<bool> condition)
    {
        // Gives up after about ten seconds, and the assertion then fails the test.
        for (int i = 0; i < 1000 && !condition(); i++)
            await Task.Delay(10);
        Assert.True(condition());
    }

    private async Task Hear(params double[] sounds)
    {
        // Even positions are voice, odd ones silence, so a call that starts with silence needs a
        // leading zero.
        for (int i = 0; i < sounds.Length; i++)
            await _listener.Hear([.. Enumerable.Repeat((short)(1 - (i % 2)), (int)(sounds[i] * Rate))]);
    }

    /// <summary>Ones are a voice. Understands how long a phrase is.</summary>
    private sealed class Ears : IVoiceDetector, IRecogniser
    {
        public int Looks { get; private set; }

        /// <summary>
        /// Set by the test while a look may be reading it on another thread.
        /// </summary>
        public volatile bool IsSlow;

        /// <summary>
        /// The first sample decides for the whole window, so edges are only as exact as a window is
        /// long.
        /// </summary>
        public bool Hears(ReadOnlySpan<short> window) => window[0] == 1;

        public async Task<HeardPhrase> Look(ReadOnlyMemory<short> phrase, bool isPause, IReadOnlyList<string> hints, CancellationToken late)
        {
            // Counted before the wait, so that a look that never finishes is seen too.
            Looks++;
            if (IsSlow)
                await Task.Delay(Timeout.Infinite, late);
            return new HeardPhrase(FormattableString.Invariant($"{phrase.Length / (double)Rate:0.0} s"), [], 1);
        }

        public void Dispose()
        {
        }
    }
}

/*
 * Plays a spoken line to the recogniser and keeps each interim text with the time it came. Once a
 * phrase is final, the end of each of its words is compared with the first interim text that had
 * that word at the same position. The median of these delays is the figure.
 */
using Mirevo.Voice.Recognition;

namespace Mirevo.Benchmarks;

/// <summary>From the end of a spoken word until it can be read; the median of a few sentences.</summary>
public sealed class InterimText : Benchmark
{
    private const string Line = "I worked in a small hotel near the station. One evening the lights went out, and there were forty guests. "
        + "I made tea, and asked everybody to sit together. People want to know what happens next. That is what I learned.";

    private readonly List<(double Time, string[] Words)> _interim = [];
    private readonly List<double> _delays = [];

    public override string Name => "interim-text";

    public override double Measure() => SpokenLine.Measure(Line, (folder, recording) =>
    {
        HeardLine.Play(folder, recording, (speech, now) =>
        {
            speech.PhraseSaidEvent += text => _interim.Add((now(), text.Split(' ')));
            speech.OnFinalResultReceived += TakeTimes;
            return () => now() > recording.Seconds + 1.5;
        });
        return _delays.Order().ElementAt(_delays.Count / 2);
    });

    /// <summary>Before a word is over, others stand at its place.</summary>
    private void TakeTimes(AzureSpeechRecognitionResult phrase)
    {
        var words = phrase.GetWordTimings();
        for (int i = 0; i < words.Count; i++)
        {
            // If a word ends at 2.0 s and first stands at its place in a text from 2.3 s, its
            // delay is 300 ms. A word that never stood there is left out.
            int seen = _interim.FindIndex(text => text.Words.ElementAtOrDefault(i) == words[i].Text);
            if (seen >= 0)
                _delays.Add((_interim[seen].Time - words[i].EndTime) * 1000);
        }
        // The next phrase counts its words from 0 again, so it must not be matched with these
        // texts.
        _interim.Clear();
    }
}

using System.Diagnostics;
using System.Runtime.InteropServices;
using Whisper.net;

namespace Mirevo.LocalServices.Speech;

/// <summary>Whisper hears the whole phrase again and again, so its words come a little later.</summary>
/// <param name="release">Told when nobody speaks any longer.</param>
internal sealed class WhisperRecogniser(WhisperFactory model, string language, Action release) : IRecogniser
{
    private const int Rate = 16000;

    /// <summary>Samples between two looks at an unfinished phrase, each of which takes the better part of a second.</summary>
    private const int LeastStep = Rate * 3 / 2;

    private readonly List<float> _phrase = [];
    private int _heard;
    private int _step = LeastStep;
    private string _text = "";

    public async Task<string> Hear(ReadOnlyMemory<short> samples)
    {
        foreach (short sample in samples.Span)
            _phrase.Add(sample / 32768f);
        if (_phrase.Count - _heard < _step)
            return _text;
        long start = Stopwatch.GetTimestamp();
        _text = (await Understand()).Text;
        // A slow computer looks less often, or it would fall behind who speaks.
        _step = Math.Max(LeastStep, (int)(2 * Rate * Stopwatch.GetElapsedTime(start).TotalSeconds));
        return _text;
    }

    public async Task<HeardPhrase> Finish(IReadOnlyList<string> hints)
    {
        var phrase = await Understand(string.Join(", ", hints));
        _phrase.Clear();
        _heard = 0;
        _text = "";
        return phrase;
    }

    public void Dispose() => release();

    private async Task<HeardPhrase> Understand(string prompt = "")
    {
        _heard = _phrase.Count;
        await using var processor = model.CreateBuilder().WithLanguage(language).WithPrompt(prompt).WithTokenTimestamps().WithProbabilities().Build();
        var segments = new List<SegmentData>();
        // It refuses less than a second.
        float[] samples = [.. _phrase, .. new float[Math.Max(0, Rate - _phrase.Count)]];
        await foreach (var segment in processor.ProcessAsync(samples))
            segments.Add(segment);
        string text = string.Concat(segments.Select(static segment => segment.Text)).Trim();
        var words = ReadWords(segments.SelectMany(static segment => segment.Tokens));
        return new HeardPhrase(text, words, segments.Count > 0 ? segments.Average(static segment => segment.Probability) : 0);
    }

    /// <summary>A word begins with a blank, and may have several tokens. Others than texts stand in brackets.</summary>
    private static List<HeardWord> ReadWords(IEnumerable<WhisperToken> tokens)
    {
        const double Hundredths = 100;
        var words = new List<HeardWord>();
        foreach (var token in tokens.Where(static token => token.Text is { Length: > 0 } text && text[0] != '['))
        {
            if (words.Count == 0 || token.Text![0] == ' ')
                words.Add(new HeardWord(token.Text!.Trim(), token.Start / Hundredths, token.End / Hundredths));
            else
                CollectionsMarshal.AsSpan(words)[^1] = words[^1] with { Text = words[^1].Text + token.Text, End = token.End / Hundredths };
        }
        return words;
    }
}

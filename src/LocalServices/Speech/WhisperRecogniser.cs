using Whisper.net;

namespace Mirevo.LocalServices.Speech;

/// <summary>Whisper hears the whole phrase each time.</summary>
/// <param name="release">Told after the phrase.</param>
internal sealed class WhisperRecogniser(WhisperFactory model, string language, Action release) : IRecogniser
{
    private const int Rate = PhraseListener.Rate;

    /// <summary>Samples that follow the phrase: it hears the last words better, and refuses less than a second.</summary>
    private const int Silence = Rate / 2;

    /// <summary>
    /// Frames in which it hears. It needs more than the sound has; between the steps it repeats words, or leaves them out.
    /// </summary>
    private const int FramesPerSecond = 50;
    private const int MoreFrames = 250;
    private const int FrameStep = 256;
    private const int AllFrames = 1500;

    private const int MostThreads = 4;

    /// <summary>Nobody speaks so fast, but whoever repeats themselves does, and takes long for it.</summary>
    private const int MostTokensPerSecond = 15;

    /// <summary>Read before the phrase, this makes it write such sounds as they are, and not leave them out.</summary>
    private readonly string _hesitating = language switch
    {
        "de" => "Ähm, äh, hm.",
        "fr" => "Euh, hum, ben.",
        _ => "Um, uh, hmm.",
    };

    public async Task<HeardPhrase> Look(ReadOnlyMemory<short> phrase, bool isPause, IReadOnlyList<string> hints, CancellationToken late)
    {
        float[] sound = new float[Math.Max(Rate, phrase.Length + Silence)];
        for (int i = 0; i < phrase.Length; i++)
            sound[i] = phrase.Span[i] / 32768f;
        var heard = await Hear(sound, string.Join(' ', [.. hints, _hesitating]), late);
        if (hints.Count > 0 && (heard is null || WhisperWords.AreRepeated(heard.Text)))
            heard = await Hear(sound, _hesitating, late); // Then it is believed: people do say "No, no, no, no!"
        return heard ?? HeardPhrase.Nothing;
    }

    public void Dispose() => release();

    /// <returns>Null if it has lost its way, and never stops repeating itself.</returns>
    private async Task<HeardPhrase?> Hear(float[] sound, string prompt, CancellationToken late)
    {
        int mostTokens = sound.Length * MostTokensPerSecond / Rate, frames = (sound.Length * FramesPerSecond / Rate) + MoreFrames;
        await using var processor = model.CreateBuilder()
            .WithLanguage(language)
            .WithPrompt(prompt)
            .WithAudioContextSize(Math.Min(AllFrames, (frames + FrameStep - 1) / FrameStep * FrameStep))
            .WithThreads(Math.Min(MostThreads, Environment.ProcessorCount)) // By itself it takes four, also where there are two cores.
            .WithTemperatureInc(0) // Other tries take ten seconds, and hear no better.
            .WithMaxTokensPerSegment(mostTokens)
            .WithTokenTimestamps()
            .WithProbabilities()
            .Build();
        var segments = new List<SegmentData>();
        await foreach (var segment in processor.ProcessAsync(sound, late))
            segments.Add(segment);
        var words = WhisperWords.Read(
            segments.SelectMany(static segment => segment.Tokens), string.Concat(segments.Select(static segment => segment.Text)));
        string text = string.Join(' ', words.Select(static word => word.Text));
        if (segments.Sum(static segment => segment.Tokens.Length) >= mostTokens)
            return null;
        return words.Count == 0 ? HeardPhrase.Nothing : new HeardPhrase(text, words, segments.Average(static segment => segment.Probability));
    }
}

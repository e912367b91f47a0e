using System.Runtime.InteropServices;
using static Mirevo.LocalServices.Speech.SphinxLibrary;

namespace Mirevo.LocalServices.Speech;

/// <summary>PocketSphinx, which understands American English and follows while somebody speaks.</summary>
internal sealed unsafe class SphinxRecogniser : IRecogniser
{
    private const string Model = "/usr/share/pocketsphinx/model/en-us/";
    private const string Phrases = "phrases";

    /// <summary>Frames that word times are counted in.</summary>
    private const double FramesPerSecond = 100;

    /// <summary>Words. Noise sounds like any single word.</summary>
    private const int FewestForConfidence = 3;

    /// <summary>Samples. In longer phrases the single words say more than what was expected.</summary>
    private const int LongestAnswer = 3 * 16000;

    /// <summary>Of the time in which somebody speaks, for what was expected.</summary>
    private const double LeastShare = 0.4;

    private readonly nint _decoder;
    private readonly string _usualSearch;
    private readonly List<short> _phrase = [];

    /// <exception cref="DllNotFoundException">It is not installed.</exception>
    public SphinxRecogniser()
    {
        err_set_logfp(0); // No log at all: with "-logfn", each new recogniser closes the file into which others write.
        string[] options =
        [
            "app", "-hmm", $"{Model}en-us", "-lm", $"{Model}en-us.lm.bin", "-dict", $"{Model}cmudict-en-us.dict",
            "-remove_silence", "no", // Pauses that it removes are missing from the word times.
        ];
        // The library keeps them.
        nint[] texts = [.. options.Select(Marshal.StringToCoTaskMemUTF8)];
        fixed (nint* pointers = texts)
            _decoder = ps_init(cmd_ln_parse_r(0, ps_args(), texts.Length, pointers, strict: 1));
        if (_decoder == 0)
            throw new DllNotFoundException("The speech model could not be loaded.");
        _usualSearch = Marshal.PtrToStringUTF8(ps_get_search(_decoder))!;
        Begin();
    }

    public static bool IsInstalled => NativeLibrary.TryLoad(SphinxLibrary.Sphinx, out _) && File.Exists($"{Model}en-us.lm.bin");

    public Task<string> Hear(ReadOnlyMemory<short> samples)
    {
        if (_phrase.Count < LongestAnswer)
            _phrase.AddRange(samples.Span);
        Feed(samples.Span);
        return Task.FromResult(Marshal.PtrToStringUTF8(ps_get_hyp(_decoder, out _)) ?? "");
    }

    public Task<HeardPhrase> Finish(IReadOnlyList<string> hints)
    {
        ps_end_utt(_decoder);
        var words = ReadWords(out float confidence);
        if (words.Count > 0 && _phrase.Count < LongestAnswer && FindHint(hints, words[^1].End - words[0].Start) is { } hint)
            (words, confidence) = (Spread(Sentence.WordsOf(hint), words[0].Start, words[^1].End), 0);
        _phrase.Clear();
        Begin();
        return Task.FromResult(new HeardPhrase(Sentence.Write(words.Select(static word => word.Text)), words, confidence));
    }

    public void Dispose() => ps_free(_decoder);

    private void Begin()
    {
        ps_start_stream(_decoder); // Without it, word times count on from the phrase before.
        ps_start_utt(_decoder);
    }

    private void Feed(ReadOnlySpan<short> samples)
    {
        fixed (short* data = samples)
            ps_process_raw(_decoder, data, (nuint)samples.Length, noSearch: 0, fullUtterance: 0);
    }

    /// <param name="confidence">
    /// The mean of the words', squared: that is about the share of phrases that are right to the word. Of 240 sentences, a quarter of
    /// them without noise, 16 had 0.64 or more and were right, and 3 had one wrong word. The decoder's own figure for the phrase tells nothing.
    /// </param>
    private List<HeardWord> ReadWords(out float confidence)
    {
        var words = new List<HeardWord>();
        double sum = 0;
        for (nint segment = ps_seg_iter(_decoder); segment != 0; segment = ps_seg_next(segment))
        {
            string word = Marshal.PtrToStringUTF8(ps_seg_word(segment))!;
            ps_seg_frames(segment, out int start, out int end);
            // Pauses and noises stand in brackets, and a number after a word tells how it was pronounced.
            if (word[0] is '<' or '[' or '+')
                continue;
            words.Add(new HeardWord(word.Split('(')[0], start / FramesPerSecond, (end + 1) / FramesPerSecond));
            sum += logmath_exp(ps_get_logmath(_decoder), ps_seg_prob(segment, null, null, null));
        }
        confidence = words.Count < FewestForConfidence ? 0 : (float)Math.Pow(sum / words.Count, 2);
        return words;
    }

    /// <summary>
    /// Listens to the phrase once more, for what was expected and nothing else: of 102 short answers by six voices this finds about 85,
    /// where the usual search understands 68. Of 78 other short sentences it takes none for an answer.
    /// </summary>
    /// <param name="length">Seconds that the learner spoke. A hint that is found in a part of them is a syllable of something else.</param>
    private string? FindHint(IReadOnlyList<string> hints, double length)
    {
        var known = hints.Select(hint => (Hint: hint, Line: DescribeHint(hint))).Where(static one => one.Line is not null).ToList();
        if (known.Count == 0)
            return null;
        string file = Path.GetTempFileName();
        try
        {
            File.WriteAllLines(file, known.Select(static one => one.Line!));
            if (ps_set_kws(_decoder, Phrases, file) < 0 || ps_set_search(_decoder, Phrases) < 0)
                return null;
            Begin();
            Feed(CollectionsMarshal.AsSpan(_phrase));
            ps_end_utt(_decoder);
            // A short one may be heard within a longer one.
            var found = ReadWords(out _).Where(one => one.End - one.Start >= LeastShare * length).MaxBy(static one => one.End - one.Start);
            return known.Select(static one => one.Hint).FirstOrDefault(hint => string.Join(' ', Sentence.WordsOf(hint)) == found?.Text.Trim());
        }
        finally
        {
            ps_set_search(_decoder, _usualSearch);
            File.Delete(file);
        }
    }

    /// <returns>The phrase and how unlikely it may be, a tenth for each sound; null if the dictionary lacks a word.</returns>
    private string? DescribeHint(string hint)
    {
        string[] words = Sentence.WordsOf(hint);
        int[] sounds = [.. words.Select(CountSounds)];
        return words.Length == 0 || sounds.Contains(0) ? null : $"{string.Join(' ', words)} /1e-{sounds.Sum()}/";
    }

    private static List<HeardWord> Spread(string[] words, double start, double end) =>
        [.. words.Select((word, i) => new HeardWord(
            word, double.Lerp(start, end, i / (double)words.Length), double.Lerp(start, end, (i + 1) / (double)words.Length)))];

    /// <returns>0 if the dictionary does not know the word.</returns>
    private int CountSounds(string word)
    {
        nint sounds = ps_lookup_word(_decoder, word);
        int count = Marshal.PtrToStringUTF8(sounds)?.Split(' ').Length ?? 0;
        NativeMemory.Free((void*)sounds);
        return count;
    }
}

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
    private readonly Action<SphinxRecogniser> _release;

    /// <summary>What was said before the last pause.</summary>
    private readonly List<HeardWord> _words = [];
    private double _certainty;

    /// <summary>Samples of the phrase that were heard, and those before the last pause.</summary>
    private int _heard;
    private int _start;

    /// <param name="release">Gets it back after the phrase.</param>
    /// <exception cref="DllNotFoundException">It is not installed.</exception>
    public SphinxRecogniser(Action<SphinxRecogniser> release)
    {
        _release = release;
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

    public Task<HeardPhrase> Look(ReadOnlyMemory<short> phrase, bool isPause, IReadOnlyList<string> hints, CancellationToken late)
    {
        Feed(phrase.Span[_heard..]);
        _heard = phrase.Length;
        if (!isPause)
        {
            string[] words = [.. _words.Select(static word => word.Text), Marshal.PtrToStringUTF8(ps_get_hyp(_decoder, out _)) ?? ""];
            return Task.FromResult(HeardPhrase.Nothing with { Text = string.Join(' ', words).Trim() });
        }
        ps_end_utt(_decoder);
        double before = _start / (double)PhraseListener.Rate;
        _words.AddRange(ReadWords(ref _certainty).Select(word => word with { Start = word.Start + before, End = word.End + before }));
        _start = _heard;
        var heard = FindHint(phrase.Span, hints) is { } hint
            ? Describe(Spread(Sentence.WordsOf(hint), _words[0].Start, _words[^1].End), confidence: 0)
            : Describe([.. _words], Confidence);
        Begin();
        return Task.FromResult(heard);
    }

    /// <summary>It stays ready for another phrase.</summary>
    public void Dispose()
    {
        if (_heard > _start)
        {
            ps_end_utt(_decoder);
            Begin();
        }
        _words.Clear();
        (_certainty, _heard, _start) = (0, 0, 0);
        _release(this);
    }

    public void Free() => ps_free(_decoder);

    /// <summary>
    /// The mean of the words', squared: that is about the share of phrases that are right to the word. Of 240 sentences, a quarter of
    /// them without noise, 16 had 0.64 or more and were right, and 3 had one wrong word. The decoder's own figure for the phrase tells nothing.
    /// </summary>
    private float Confidence => _words.Count < FewestForConfidence ? 0 : (float)Math.Pow(_certainty / _words.Count, 2);

    private static HeardPhrase Describe(List<HeardWord> words, float confidence) =>
        new(Sentence.Write(words.Select(static word => word.Text)), words, confidence);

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

    /// <param name="certainty">Grows by that of each word, 0 to 1.</param>
    private List<HeardWord> ReadWords(ref double certainty)
    {
        var words = new List<HeardWord>();
        for (nint segment = ps_seg_iter(_decoder); segment != 0; segment = ps_seg_next(segment))
        {
            string word = Marshal.PtrToStringUTF8(ps_seg_word(segment))!;
            ps_seg_frames(segment, out int start, out int end);
            // Pauses and noises stand in brackets, and a number after a word tells how it was pronounced.
            if (word[0] is '<' or '[' or '+')
                continue;
            words.Add(new HeardWord(word.Split('(')[0], start / FramesPerSecond, (end + 1) / FramesPerSecond));
            certainty += logmath_exp(ps_get_logmath(_decoder), ps_seg_prob(segment, null, null, null));
        }
        return words;
    }

    /// <summary>
    /// Listens to the phrase once more, for what was expected and nothing else: of 102 short answers by six voices this finds about 85,
    /// where the usual search understands 68. Of 78 other short sentences it takes none for an answer.
    /// </summary>
    private string? FindHint(ReadOnlySpan<short> phrase, IReadOnlyList<string> hints)
    {
        if (_words.Count == 0 || phrase.Length >= LongestAnswer)
            return null;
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
            Feed(phrase);
            ps_end_utt(_decoder);
            // A short one may be heard within a longer one, and in a part of what was said it is a syllable of something else.
            double least = LeastShare * (_words[^1].End - _words[0].Start), certainty = 0;
            var found = ReadWords(ref certainty).Where(one => one.End - one.Start >= least).MaxBy(static one => one.End - one.Start);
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

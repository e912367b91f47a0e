/*
 * Trains and tests a classifier that picks a viseme from the features of a short stretch of
 * speech, for one voice and accuracy. Add cuts recordings into overlapping windows and files each
 * one that is not silent under examples or tests, with the viseme known for its middle. Learn
 * turns the examples into a VoiceProfile, and Test tries that profile on the tests. All recordings
 * must be added before Learn, which also averages over the speakers met so far.
 */
using Mirevo.Engine.LipSync;

namespace Mirevo.LipTrainer;

/// <summary>Finds the weights that tell visemes apart by their features (softmax regression).</summary>
public sealed class Lesson(VoiceType voice, Accuracy accuracy)
{
    private const float Step = 0.02f;
    private const int Rounds = 15;

    private readonly List<(float[] Features, int Viseme)> _examples = [];
    private readonly List<(float[] Features, int Viseme)> _tests = [];
    /// <summary>
    /// Kept from one recording to the next, for each pair of speaker and shift, as "rms 1.17";
    /// tests with shift 1 share theirs with the examples of that speaker.
    /// </summary>
    private readonly Dictionary<string, SpeechFeatures> _speakers = [];
    private readonly SpeechSpectrum _spectrum = new();
    private readonly int _bands = SpeechFeatures.BandsOf(accuracy);
    private readonly Random _random = new(1);

    public void Add(Recording recording, bool isTest)
    {
        // Lessons for the male voice leave the woman out altogether; those for the female voice
        // learn from men too but are tested on her alone.
        bool isOwn = recording.IsFemale == (voice == VoiceType.Female);
        if (!isOwn && (isTest || voice == VoiceType.Male))
            return;
        // Shorter and longer throats shift all frequencies alike. There is one woman only: men help out.
        foreach (float shift in isTest ? [1f] : isOwn ? new[] { 0.93f, 1, 1.07f } : [1.17f])
            Add(recording, shift, isTest ? _tests : _examples);
    }

    public VoiceProfile Learn()
    {
        // One row for each viseme. Features may not be longer than a row, as Correct goes through
        // them by index.
        float[][] weights = [.. Enum.GetValues<Viseme>().Select(_ => new float[_bands + 2])];
        var examples = _examples.ToArray();
        // A fixed seed gives the same order of examples in each run.
        var random = new Random(1);
        for (int round = 0; round < Rounds; round++)
        {
            random.Shuffle(examples);
            // Steps shrink evenly, from 0.02 in the first round to 0.02 / 15, about 0.0013, in the
            // last, so that the weights settle.
            foreach (var (features, viseme) in examples)
                Correct(weights, features, viseme, Step * (Rounds - round) / Rounds);
        }
        return new VoiceProfile
        {
            Voice = voice,
            Accuracy = accuracy,
            Average = [.. Enumerable.Range(0, _bands).Select(band => Round(_speakers.Values.Average(item => item.Average[band])))],
            Weights = [.. weights.Select(static row => row.Select(Round).ToArray())],
        };
    }

    /// <returns>The share of moments whose viseme is found.</returns>
    public float Test(VoiceProfile profile) => _tests.Count(test =>
    {
        // Uses the profile's rounded weights, so the result holds for what is saved.
        float[] chances = Classify(profile.Weights, test.Features);
        return chances[test.Viseme] == chances.Max();
    }) / (float)_tests.Count;

    private static float Round(float value) => MathF.Round(value, 3);

    private static void Correct(float[][] weights, float[] features, int viseme, float step)
    {
        float[] chances = Classify(weights, features);
        // Leaves the error of each chance: 0.7, 0.2, 0.1 with the second viseme right becomes 0.7,
        // -0.8, 0.1. Subtracting it times the features raises the score of the right viseme and
        // lowers the others.
        chances[viseme] -= 1;
        for (int i = 0; i < weights.Length; i++)
        {
            for (int k = 0; k < features.Length; k++)
                weights[i][k] -= step * chances[i] * features[k];
        }
    }

    private static float[] Classify(float[][] weights, float[] features)
    {
        // Scores become chances that add up to 1: exponentials of 1 and 3 give 0.25 and 0.75.
        float[] chances = [.. weights.Select(row => MathF.Exp(row.Zip(features, static (a, b) => a * b).Sum()))];
        float sum = chances.Sum();
        return [.. chances.Select(chance => chance / sum)];
    }

    private void Add(Recording recording, float shift, List<(float[], int)> examples)
    {
        string speaker = $"{recording.Speaker} {shift}";
        if (!_speakers.TryGetValue(speaker, out var features))
            _speakers[speaker] = features = new SpeechFeatures(new float[_bands]);
        float[] samples = AddNoise(recording.Samples);
        // Windows of 32 ms, 50 times a second: at 16000 Hz, 512 samples every 320. A recording no
        // longer than one window gives no examples.
        int window = recording.Rate * 32 / 1000, step = recording.Rate / 50;
        for (int end = window; end < samples.Length; end += step)
        {
            _spectrum.Measure(samples.AsSpan(end - window, window), recording.Rate);
            features.Update(_spectrum.Amplitudes, _spectrum.Spacing * shift, 0.02f);
            // Comes after Update, so the speaker's features have taken in the silent window as
            // well.
            if (features.IsSilent)
                continue;
            float middle = (end - window / 2) / (float)recording.Rate;
            examples.Add((features.Values.ToArray(), (int)recording.VisemeAt(middle)));
        }
    }

    /// <summary>Rooms and microphones are never as silent as a computer's pauses.</summary>
    private float[] AddNoise(float[] samples)
    {
        // Between about 0.003 and 0.0001, drawn anew for each recording.
        float level = MathF.Pow(10, -2.5f - 1.5f * _random.NextSingle());
        float last = 0;
        return [.. samples.Select(sample => sample + (last = 0.7f * last + level * (_random.NextSingle() - 0.5f)))];
    }
}

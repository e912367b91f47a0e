/*
 * Makes spoken test recordings and measures how well they were understood. Say has the flite
 * program write a sentence to a file and puts silence around it; SayAll, Join and AddNoise build
 * longer or harder clips from such pieces. ErrorRate compares the words said with those heard,
 * after both went through the same clean-up in Words. The program flite must be on the search
 * path.
 */
using System.Diagnostics;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;

namespace Mirevo.App.Tests.Voice.Recognition;

/// <summary>Sentences in place of a learner's, by a voice that everybody can install.</summary>
internal static class SpokenWords
{
    public static string[] Sentences { get; } =
    [
        "Thank you for coming in today.",
        "Tell me about your last job.",
        "I worked in a small hotel near the station.",
        "We had forty guests and only two people in the kitchen.",
        "One evening the lights went out.",
        "I made tea and asked everybody to sit together.",
        "What did you learn from that?",
        "People want to know what happens next.",
        "That is a good answer.",
        "When can you start?",
        "I could begin on the first of March.",
        "Then we will see you in the spring.",
    ];

    /// <param name="pause">Seconds of silence before and after.</param>
    public static AudioClip Say(string text, double pause = 1)
    {
        string file = Path.GetTempFileName();
        try
        {
            using var program = Process.Start("flite", ["-voice", "rms", "-t", text, "-o", file]);
            program.WaitForExit();
            // Surround copies the samples into a new clip before the finally block deletes the
            // file.
            return Surround(AudioFile.Load(file), pause);
        }
        finally
        {
            File.Delete(file);
        }
    }

    /// <summary>All sentences, with a breath between them.</summary>
    public static AudioClip SayAll() => Join(Sentences.Select(static sentence => Say(sentence, pause: 0.4)));

    /// <summary>Words that are missing, too many or others, as a share of those that were said.</summary>
    public static double ErrorRate(IEnumerable<string> said, IEnumerable<string> heard)
    {
        string[] from = Words(said), to = Words(heard);
        // With nothing said yet, each heard word is one too many, so the row starts as 0, 1, 2 and
        // so on.
        int[] costs = [.. Enumerable.Range(0, to.Length + 1)];
        for (int i = 0; i < from.Length; i++)
        {
            // Holds the value diagonally above, which the row is about to overwrite.
            int corner = costs[0]++;
            for (int j = 0; j < to.Length; j++)
            {
                int same = corner + (from[i] == to[j] ? 0 : 1);
                corner = costs[j + 1];
                // The cheapest of a match or swap, a missing word (above) and an extra word
                // (left).
                costs[j + 1] = Math.Min(same, 1 + Math.Min(corner, costs[j]));
            }
        }
        return costs[^1] / (double)from.Length;
    }

    /// <summary>
    /// Nothing is resampled and the last clip's rate goes to the whole, so all clips need one rate
    /// and one channel.
    /// </summary>
    public static AudioClip Join(IEnumerable<AudioClip> clips)
    {
        var samples = new List<float>();
        int rate = 0;
        foreach (var clip in clips)
        {
            float[] piece = new float[clip.Length];
            clip.Read(piece);
            samples.AddRange(piece);
            rate = clip.Rate;
        }
        return new AudioClip("several", [.. samples], channels: 1, rate);
    }

    public static AudioClip AddNoise(AudioClip clip, float loudness)
    {
        float[] samples = new float[clip.Length];
        clip.Read(samples);
        // The fixed seed gives the same noise in each run. The difference of two random numbers
        // lies mostly near 0 and stays within twice the loudness.
        var random = new Random(1);
        return new AudioClip("noisy", [.. samples.Select(sample => sample + 2 * loudness * (random.NextSingle() - random.NextSingle()))], channels: 1, clip.Rate);
    }

    private static string[] Words(IEnumerable<string> texts) =>
        TextUtils.StripPunctuation(string.Join(' ', texts)).ToLowerInvariant().Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private static AudioClip Surround(AudioClip clip, double pause)
    {
        var silence = AudioClip.Silent("pause", (int)(pause * clip.Rate), channels: 1, clip.Rate);
        return Join([silence, clip, silence]);
    }
}

using Mirevo.Core;
using Mirevo.Engine.Audio;

namespace Mirevo.Benchmarks;

/// <summary>
/// From the end of the last word until the phrase is there, half a second of which is the silence that ends it; the median of a few
/// phrases. This user's speech model hears them, or the built-in recogniser where there is none.
/// </summary>
public sealed class PhraseEnd : Benchmark
{
    private const float QuietestSound = 0.02f;

    private static readonly string[] _lines =
        ["Yes, please.", "I worked in a small hotel near the station.", "Thank you for coming. I would like to show you why our buses are late."];

    public override string Name => "phrase-end";

    public override double Measure() => _lines.Select(static line => SpokenLine.Measure(line, Listen)).Order().ElementAt(_lines.Length / 2);

    private static double Listen(string folder, AudioClip recording)
    {
        const string Model = "services/ggml-base.bin";
        string model = Path.Combine(ApplicationFolders.OfThisUser().PersistentData, Model), link = Path.Combine(ApplicationFolders.Below(folder).PersistentData, Model);
        Directory.CreateDirectory(Path.GetDirectoryName(link)!);
        if (File.Exists(model))
            File.CreateSymbolicLink(link, model);

        float[] samples = new float[recording.Length];
        recording.Read(samples);
        double end = Array.FindLastIndex(samples, static sample => Math.Abs(sample) > QuietestSound) / (double)recording.Rate, came = 0;
        HeardLine.Play(folder, recording, (speech, now) =>
        {
            speech.OnFinalResultReceived += _ => came = now();
            return () => came > end;
        });
        return (came - end) * 1000;
    }
}

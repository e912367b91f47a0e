using System.Globalization;
using Mirevo.Analysis.Takes;

namespace Mirevo.Analysis.Local;

/// <content>Colours each word of a transcript by how it was said.</content>
public static partial class PerformanceAnalysisHelper
{
    /// <summary>Seconds around a word in which samples still belong to it.</summary>
    private const float Margin = 0.05f;

    /// <summary>The transcript of the last answer: the brighter a word, the more it stood out in its sentence, or rose.</summary>
    public static string AnalyseTranscript(
        bool recogniseEmphasis, bool recogniseRisingInflection, bool usePitchAverage, bool useVolumeAverage, bool useStandardDeviation)
    {
        if (PerformanceAnalysisManager.Instance is not { VoiceMetadata: { } voice, AnalysisData: { } data })
            return "";
        var words = voice.WordTimings.ConvertAll(word => new WordSound(
            GetPitchValuesBetween(voice, word.StartTime - Margin, word.EndTime + Margin),
            GetVolumeValuesBetween(voice, word.StartTime - Margin, word.EndTime + Margin)));
        if (recogniseEmphasis)
        {
            return ColourCodeEmphasisInWords(
                usePitchAverage, useVolumeAverage, useStandardDeviation, words, TextUtils.GetWordCountInSentences(data.Transcript), data.Transcript);
        }
        return recogniseRisingInflection ? ColourCodeRisingInflectionInWords(words, data.Transcript) : "No analysis mode chosen.";
    }

    public static string ColourCodeEmphasisInWords(
        bool usePitchAverage, bool useVolumeAverage, bool useStandardDeviation, IReadOnlyList<WordSound> words,
        IReadOnlyList<int> wordCountInSentences, string text)
    {
        var figures = new List<Func<WordSound, float>>();
        if (usePitchAverage)
            figures.Add(static word => word.AveragePitch);
        if (useVolumeAverage)
            figures.Add(static word => word.AverageVolume);
        if (useStandardDeviation)
            figures.Add(static word => word.StandardDeviation);
        var values = new List<float>();
        foreach (int count in wordCountInSentences)
        {
            WordSound[] sentence = [.. words.Skip(values.Count).Take(count)];
            float[][] shares = [.. figures.Select(figure => Normalise(sentence, figure))];
            values.AddRange(sentence.Select((_, i) => shares.Length > 0 ? shares.Average(share => share[i]) : 0));
        }
        return ColourCodeWordsInText(values, text);
    }

    public static string ColourCodeRisingInflectionInWords(IEnumerable<WordSound> words, string text) => ColourCodeWordsInText(
        [.. words.Select(static word => Divide(word.Pitches.Zip(word.Pitches.Skip(1)).Count(static pair => pair.First < pair.Second), word.Pitches.Count))],
        text);

    /// <param name="values">0 to 1 for each word. Words without one stay dark.</param>
    public static string ColourCodeWordsInText(IReadOnlyList<float> values, string text) => string.Concat(
        text.Trim().Split((char[]?)null).Select((word, i) => $"<color=#{ColourOf(i < values.Count ? values[i] : 0)}>{word}</color> "));

    /// <summary>Each word with its time, and with the pitch and volume that it had: rows for a spreadsheet.</summary>
    public static string GetDebugOutput(VoiceMetadata voiceRecording) => string.Concat(voiceRecording.WordTimings.Select(word => string.Join(
        Environment.NewLine,
        word.Text,
        WriteRow([word.StartTime, word.EndTime]),
        $"Pitch,{WriteRow(GetPitchValuesBetween(voiceRecording, word.StartTime, word.EndTime))}",
        $"DB,{WriteRow(GetVolumeValuesBetween(voiceRecording, word.StartTime, word.EndTime))}",
        "",
        "")));

    /// <summary>Logs that, and gives the transcript of the last answer.</summary>
    public static string GetMappedIntonation(VoiceMetadata voiceRecording)
    {
        MVLogger.Log($"Output = {GetDebugOutput(voiceRecording)}");
        return PerformanceAnalysisManager.Instance?.AnalysisData?.Transcript ?? "";
    }

    private static string WriteRow(IEnumerable<float> figures) =>
        string.Join(',', figures.Select(static figure => figure.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Cyan.</summary>
    private static string ColourOf(float brightness)
    {
        int level = (int)MathF.Round(Math.Clamp(brightness, 0, 1) * byte.MaxValue);
        return $"00{level:X2}{level:X2}";
    }

    /// <summary>From the least of a sentence to the most. Where all are the same, none stands out.</summary>
    private static float[] Normalise(WordSound[] sentence, Func<WordSound, float> figure)
    {
        float[] values = [.. sentence.Select(figure)];
        if (values.Length == 0)
            return values;
        float least = values.Min();
        float range = values.Max() - least;
        return [.. values.Select(value => Divide(value - least, range))];
    }
}

/// <summary>How a word was said.</summary>
/// <param name="Pitches">Hz.</param>
/// <param name="Volumes">Decibels.</param>
public sealed record WordSound(IReadOnlyList<float> Pitches, IReadOnlyList<float> Volumes)
{
    public float AveragePitch => Pitches.DefaultIfEmpty().Average();

    public float AverageVolume => Volumes.DefaultIfEmpty().Average();

    public float StandardDeviation
    {
        get
        {
            Core.Numbers.Math.CalculateStandardDeviation([.. Pitches], out _, out float deviation);
            return deviation;
        }
    }
}

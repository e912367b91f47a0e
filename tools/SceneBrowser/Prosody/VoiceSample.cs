using Mirevo.Analysis.Trackers;
using Mirevo.Engine.Audio;
using Mirevo.Voice.Recording;
using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.SceneBrowser.Prosody;

/// <summary>How a voice was at a moment.</summary>
/// <param name="Time">Seconds.</param>
/// <param name="Pitch">Hz; 0 for none.</param>
/// <param name="Decibels">Of the piece that the moment belongs to.</param>
public readonly record struct VoiceSample(float Time, float Pitch, float Decibels)
{
    /// <summary>Seconds over which loudness is one value.</summary>
    private const float Piece = 0.25f;

    /// <summary>All moments of a recording.</summary>
    public static List<VoiceSample> Analyse(AudioClip clip)
    {
        float[] samples = new float[clip.Length * clip.Channels];
        clip.Read(samples);
        samples = AudioProcessor.Resample(samples, clip.Rate * clip.Channels, PitchTracker.Rate);
        var (tracker, pitches, result) = (new PitchTracker(), new List<float>(), new List<VoiceSample>());
        int piece = (int)(Piece * PitchTracker.Rate);
        for (int start = 0; start < samples.Length; start += piece)
        {
            var part = samples.AsSpan(start, Math.Min(piece, samples.Length - start));
            pitches.Clear();
            tracker.Listen(part, pitches);
            float level = 20 * MathF.Log10(Math.Max(1e-4f, Numbers.RootMeanSquare(part)));
            float time = start / (float)PitchTracker.Rate;
            result.AddRange(pitches.Select((pitch, i) => new VoiceSample(time + Piece * i / pitches.Count, pitch, level)));
        }
        return result;
    }
}

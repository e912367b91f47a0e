using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.Analysis.Trackers;

/// <summary>
/// Hears how high a voice is, in the manner of RAPT: it compares the sound with itself a little later, and of all delays
/// that fit it takes the one that fits what came before. Real microphones hum and rustle while nobody speaks, and consonants
/// ring; all of that fits itself once, but only a voice goes on repeating.
/// </summary>
public sealed class PitchTracker
{
    public const int Rate = 16000;

    /// <summary>From one value to the next.</summary>
    public const float StepSeconds = Step / (float)Rate;

    /// <summary>Samples from one value to the next, 15 ms.</summary>
    private const int Step = 240;

    /// <summary>Samples that are compared, 11.25 ms.</summary>
    private const int Window = 180;

    private const float LowestFrequency = 50;
    private const float HighestFrequency = 800;
    private const int ShortestLag = (int)(Rate / HighestFrequency);
    private const int LongestLag = (int)(Rate / LowestFrequency);
    private const int FrameLength = Window + LongestLag + 1;

    /// <summary>Sound below it counts as noise.</summary>
    private const float NoiseEnergy = 1e-8f;

    /// <summary>What fits less than this share of the best is no candidate.</summary>
    private const float WorstFit = 0.3f;

    private const int MostCandidates = 12;

    /// <summary>Makes octaves below the voice less likely, which fit as well.</summary>
    private const float LagWeight = 0.3f;

    private const float FrequencyCost = 0.13f;
    private const float OctaveCost = 0.35f;
    private const float VoicingCost = 0.3f;

    /// <summary>Makes it more likely that nobody speaks.</summary>
    private const float Doubt = 0.1f;

    /// <summary>What is so much quieter than the voice was lately is none.</summary>
    private const float Silence = 0.03f;

    /// <summary>The quietest that a voice can be at its loudest.</summary>
    private const float QuietestVoice = 0.01f;

    /// <summary>How much of the loudest sound counts a step later: half of it after 5 s.</summary>
    private const float Memory = 0.998f;

    /// <summary>Keeps what a microphone adds below 60 Hz out.</summary>
    private const float HighPass = 0.975f;

    private readonly float[] _heard = new float[Rate];
    private readonly float[] _fits = new float[LongestLag + 1];
    private readonly float[] _repeats = new float[LongestLag];
    private Candidate[] _last = new Candidate[MostCandidates + 1];
    private Candidate[] _now = new Candidate[MostCandidates + 1];
    private int _lastCount = 1;
    private int _heardCount;
    private float _lastSample;
    private float _lastFiltered;
    private float _loudest;

    /// <param name="pitches">Gets a value in Hz for each 15 ms, 0 where there was no voice.</param>
    public void Listen(ReadOnlySpan<float> samples, List<float> pitches)
    {
        while (samples.Length > 0)
        {
            int count = Math.Min(samples.Length, _heard.Length - _heardCount);
            Filter(samples[..count], _heard.AsSpan(_heardCount));
            samples = samples[count..];
            _heardCount += count;
            int start = 0;
            for (; start + FrameLength <= _heardCount; start += Step)
                pitches.Add(Track(_heard.AsSpan(start, FrameLength)));
            _heard.AsSpan(start, _heardCount - start).CopyTo(_heard);
            _heardCount -= start;
        }
    }

    private void Filter(ReadOnlySpan<float> samples, Span<float> target)
    {
        for (int i = 0; i < samples.Length; i++)
        {
            _lastFiltered = samples[i] - _lastSample + HighPass * _lastFiltered;
            _lastSample = samples[i];
            target[i] = _lastFiltered;
        }
    }

    private float Track(ReadOnlySpan<float> frame)
    {
        Compare(frame);
        float best = 0;
        for (int lag = ShortestLag + 1; lag < LongestLag; lag++)
        {
            _repeats[lag] = _fits[lag] > _fits[lag - 1] && _fits[lag] >= _fits[lag + 1] ? FindRepeats(lag) : 0;
            best = Math.Max(best, _repeats[lag]);
        }
        // The first candidate is that nobody speaks.
        _now[0] = new Candidate(0, Reach(0, best - Doubt - FindSilence(frame)));
        int count = 1;
        for (int lag = ShortestLag + 1; lag < LongestLag && count < _now.Length; lag++)
        {
            if (_repeats[lag] <= best * WorstFit)
                continue;
            float fit = _repeats[lag] * (1 - LagWeight * lag / LongestLag);
            float exact = lag + Summit(_fits[lag - 1], _fits[lag], _fits[lag + 1]);
            _now[count++] = new Candidate(exact, Reach(exact, 1 - fit));
        }
        var chosen = _now[0];
        for (int i = 1; i < count; i++)
        {
            if (_now[i].Cost < chosen.Cost)
                chosen = _now[i];
        }
        for (int i = 0; i < count; i++)
            _now[i] = _now[i] with { Cost = _now[i].Cost - chosen.Cost }; // Or they would grow for ever.
        (_last, _now, _lastCount) = (_now, _last, count);
        return chosen.Lag > 0 ? Rate / chosen.Lag : 0;
    }

    /// <summary>Fills in how well the sound fits itself after each delay, 1 at most.</summary>
    private void Compare(ReadOnlySpan<float> frame)
    {
        var window = frame[..Window];
        float energy = Multiply(window, window);
        float laterEnergy = Multiply(frame.Slice(ShortestLag, Window), frame.Slice(ShortestLag, Window));
        for (int lag = ShortestLag; lag <= LongestLag; lag++)
        {
            _fits[lag] = Multiply(window, frame.Slice(lag, Window)) / MathF.Sqrt(energy * Math.Max(0, laterEnergy) + NoiseEnergy);
            laterEnergy += frame[lag + Window] * frame[lag + Window] - frame[lag] * frame[lag];
        }
    }

    /// <summary>How well the sound fits itself after this delay, and on average after twice as long, three times, and so on.</summary>
    private float FindRepeats(int lag)
    {
        float sum = _fits[lag];
        int times = 1;
        for (int later = 2 * lag; later < LongestLag; later += lag)
        {
            // The delay is no whole number, so its multiples lie beside those of the nearest one.
            sum += Numbers.Max(_fits.AsSpan((later - times)..Math.Min(later + times + 1, _fits.Length)));
            times++;
        }
        return Math.Min(_fits[lag], sum / times);
    }

    /// <returns>0 for a voice, and 1 or more if nothing can be heard.</returns>
    private float FindSilence(ReadOnlySpan<float> frame)
    {
        float loudness = Numbers.Max(frame);
        _loudest = Math.Max(loudness, Math.Max(QuietestVoice, _loudest * Memory));
        return Math.Max(0, 2 - loudness / (_loudest * Silence));
    }

    /// <summary>The cheapest way to a candidate from those of the last moment.</summary>
    private float Reach(float lag, float cost)
    {
        float cheapest = float.MaxValue;
        for (int i = 0; i < _lastCount; i++)
            cheapest = Math.Min(cheapest, _last[i].Cost + CostOfChange(_last[i].Lag, lag));
        return cheapest + cost;
    }

    private static float CostOfChange(float from, float to)
    {
        if (from == 0 || to == 0)
            return from == to ? 0 : VoicingCost;
        float octaves = Math.Abs(MathF.Log2(from / to));
        return FrequencyCost * Math.Min(octaves, OctaveCost + Math.Abs(octaves - 1));
    }

    /// <summary>Where the parabola through three neighbours is highest, seen from the middle one.</summary>
    private static float Summit(float before, float middle, float after)
    {
        float bend = before - 2 * middle + after;
        return bend < 0 ? (before - after) / (2 * bend) : 0;
    }

    // PERF: eight samples at a time; a plain loop takes five times as long.
    private static float Multiply(ReadOnlySpan<float> left, ReadOnlySpan<float> right)
    {
        var sum = Vector<float>.Zero;
        int i = 0;
        for (; i <= left.Length - Vector<float>.Count; i += Vector<float>.Count)
            sum += new Vector<float>(left[i..]) * new Vector<float>(right[i..]);
        float total = Vector.Sum(sum);
        for (; i < left.Length; i++)
            total += left[i] * right[i];
        return total;
    }

    /// <param name="Lag">Samples; 0 if nobody speaks.</param>
    private readonly record struct Candidate(float Lag, float Cost);
}

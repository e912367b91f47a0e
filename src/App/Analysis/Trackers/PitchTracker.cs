namespace Mirevo.Analysis.Trackers;

/// <summary>
/// Hears how high a voice is, in the manner of RAPT: it compares the sound with itself a little later, and of all delays
/// that fit it takes the one that fits what came before.
/// </summary>
public sealed class PitchTracker
{
    public const int Rate = 16000;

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
    private const float NoiseEnergy = 1e-6f;

    /// <summary>What fits less than this share of the best is no candidate.</summary>
    private const float WorstFit = 0.3f;

    private const int MostCandidates = 12;

    /// <summary>Makes octaves below the voice less likely, which fit as well.</summary>
    private const float LagWeight = 0.3f;

    private const float FrequencyCost = 0.13f;
    private const float OctaveCost = 0.35f;
    private const float VoicingCost = 0.3f;

    private readonly float[] _heard = new float[Rate];
    private readonly float[] _fits = new float[LongestLag + 1];
    private Candidate[] _last = new Candidate[MostCandidates + 1];
    private Candidate[] _now = new Candidate[MostCandidates + 1];
    private int _lastCount = 1;
    private int _heardCount;

    /// <param name="pitches">Gets a value in Hz for each 15 ms, 0 where there was no voice.</param>
    public void Listen(ReadOnlySpan<float> samples, List<float> pitches)
    {
        while (samples.Length > 0)
        {
            int count = Math.Min(samples.Length, _heard.Length - _heardCount);
            samples[..count].CopyTo(_heard.AsSpan(_heardCount));
            samples = samples[count..];
            _heardCount += count;
            int start = 0;
            for (; start + FrameLength <= _heardCount; start += Step)
                pitches.Add(Track(_heard.AsSpan(start, FrameLength)));
            _heard.AsSpan(start, _heardCount - start).CopyTo(_heard);
            _heardCount -= start;
        }
    }

    private float Track(ReadOnlySpan<float> frame)
    {
        float best = Compare(frame);
        // The first candidate is that nobody speaks.
        _now[0] = new Candidate(0, Reach(0, best));
        int count = 1;
        for (int lag = ShortestLag + 1; lag < LongestLag && count < _now.Length; lag++)
        {
            if (_fits[lag] <= _fits[lag - 1] || _fits[lag] < _fits[lag + 1] || _fits[lag] < best * WorstFit)
                continue;
            float fit = _fits[lag] * (1 - LagWeight * lag / LongestLag);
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
    /// <returns>The best.</returns>
    private float Compare(ReadOnlySpan<float> frame)
    {
        var window = frame[..Window];
        float energy = Multiply(window, window);
        float laterEnergy = Multiply(frame.Slice(ShortestLag, Window), frame.Slice(ShortestLag, Window));
        float best = 0;
        for (int lag = ShortestLag; lag <= LongestLag; lag++)
        {
            _fits[lag] = Multiply(window, frame.Slice(lag, Window)) / MathF.Sqrt(energy * Math.Max(0, laterEnergy) + NoiseEnergy);
            best = Math.Max(best, _fits[lag]);
            laterEnergy += frame[lag + Window] * frame[lag + Window] - frame[lag] * frame[lag];
        }
        return best;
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

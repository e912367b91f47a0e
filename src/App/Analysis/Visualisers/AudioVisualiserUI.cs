using Mirevo.Analysis.Local;
using Mirevo.Analysis.Trackers;
using Mirevo.Engine;
using SkiaSharp;
using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.Analysis.Visualisers;

/// <summary>
/// A graph of the learner's voice that runs along while they speak, on a scale that fits their own. Afterwards it can show the
/// whole take. Others have to run the trackers that it reads.
/// </summary>
public sealed class AudioVisualiserUI : BoxComponent
{
    /// <summary>Decibels below which nobody speaks.</summary>
    private const float VolumeThreshold = -50;

    private const int MaxHistoryLength = 12960;
    private const float NullValue = -1;
    private const float MinPitchValue = 50;
    private const float MaxPitchValue = 900;

    /// <summary>The share of the loudest moment from which on a take counts as begun.</summary>
    private const float TrimShare = 0.05f;

    /// <summary>A take that is nowhere louder is silent, and says nothing about a voice.</summary>
    private const float Silence = 0.01f;

    private static readonly Surface _none = new(SKColors.Empty, 0);

    private readonly Queue<(double Due, float Pitch)> _pitches = new();
    private readonly float[] _history = new float[MaxHistoryLength];
    private readonly Queue<float> _ring = new();
    private float[] _shown = [];
    private Background _ground = null!;
    private Background _band = null!;
    private PitchDetection? _pitchDetector;
    private Mode _mode;
    private bool _calibrateOnStop;
    private int _sampleFrame;
    private float _sliceSum;
    private float _lastSample;
    private double _lastPitchUpdate;

    public enum Source
    {
        VolumeDetector,
        PitchDetector,
        SineWave,
    }

    public enum RangeDisplayType
    {
        None,
        Peak,
        Average,
        Deviation,
    }

    public enum StopBehaviour
    {
        Freeze,
        RunOff,
    }

    private enum Mode
    {
        Stop,
        Listen,
    }

    public Source InputSource { get; set; }

    /// <summary>What the loudness is multiplied with before it is cut at 1.</summary>
    public float InputScale { get; set; } = 1;

    /// <summary>Frames from one sample to the next.</summary>
    public int SampleFrameCount { get; set; } = 5;

    /// <summary>Samples from one end of the graph to the other.</summary>
    public int GraphLength { get; set; } = 128;

    /// <summary>The values that stand at the lower and the upper end.</summary>
    public Vector2 ValueRange { get; set; } = new(0, 1);

    /// <summary>Samples over which a whole take is smoothed.</summary>
    public int SmoothingWindow { get; set; } = 5;

    /// <summary>How much more than was heard has room, as a share of it.</summary>
    public float CalibrationMargin { get; set; } = 0.3f;

    /// <summary>What the band behind the line tells.</summary>
    public RangeDisplayType RangeType { get; set; } = RangeDisplayType.Peak;

    public StopBehaviour WhenStopped { get; set; }

    /// <summary>Green where a voice should be in the band.</summary>
    public SKColor BandColour { set => _band.Surface = new Surface(value.Fade(0.16f), 0); }

    /// <summary>Switched off for graphs that lie on another.</summary>
    public bool HasGround { set => _ground.Surface = value ? Surface.Inset : _none; }

    public ValuesToTexture ValuesToTexture { get; private set; } = null!;

    /// <summary>Of the take that runs, or ran last.</summary>
    public Stats Stats { get; private set; } = Stats.None;

    public bool IsListening => _mode == Mode.Listen;

    /// <summary>Somebody was heard in it.</summary>
    public bool HasVoice => Stats.NumSamples > 0 && Stats.Max >= (InputSource == Source.VolumeDetector ? Silence * InputScale : MinPitchValue);

    /// <param name="calibrate">The scale fits this take when it has ended.</param>
    public void Listen(bool calibrate)
    {
        if (IsListening)
        {
            Log.Warning("Visualisers", "Already listening - ignoring");
            return;
        }
        _calibrateOnStop = calibrate;
        _mode = Mode.Listen;
        Stats = Stats.None;
    }

    public void Stop()
    {
        if (_calibrateOnStop && HasVoice)
        {
            Numbers.CalculateStandardDeviation(TrimmedHistory.ToArray(), out float average, out float deviation);
            Stats = Stats with { Average = average, Deviation = deviation };
            UpdateGuidesAndRangeFromStats(Stats);
        }
        (_calibrateOnStop, _mode) = (false, Mode.Stop);
    }

    public void Clear()
    {
        (_calibrateOnStop, _mode, Stats) = (false, Mode.Stop, Stats.None);
        SetRangeUIVisibility(false);
    }

    /// <summary>Draws the whole take, without the silence at its ends.</summary>
    public void ShowHistory()
    {
        float[] values = new float[GraphLength];
        Numbers.Resample(TrimmedHistory, values);
        for (int i = 0; i < values.Length; i++)
            values[i] = Normalise(values[i]);
        ValuesToTexture.SetValues(SmoothingWindow > 1 ? Smooth(values, SmoothingWindow) : values);
    }

    public void UpdateGuidesAndRangeFromStats(Stats stats)
    {
        CalibrateValueRange(stats);
        UpdateGuideOverlay(stats);
        SetRangeUIVisibility(true);
    }

    public void CalibrateValueRange(Stats stats)
    {
        float heard = stats.Max - stats.Min;
        float margin = heard * CalibrationMargin * 0.5f;
        // Loudness begins at silence, and a voice nowhere near 0 Hz.
        ValueRange = InputSource == Source.PitchDetector
            ? new Vector2(Math.Max(0, stats.Min - margin), stats.Max + margin)
            : new Vector2(0, heard + margin);
    }

    /// <summary>Places the band for a take, such as an earlier one.</summary>
    public void UpdateGuideOverlay(Stats stats)
    {
        bool isMirrored = ValuesToTexture.Mirrored;
        if (RangeType == RangeDisplayType.Deviation && isMirrored)
        {
            Log.Error("Visualisers", "Cannot show deviation on mirrored graph (requires two ranges)");
            return;
        }
        var (position, size) = RangeType switch
        {
            RangeDisplayType.Peak => (isMirrored ? 0.5f : 0, Normalise(stats.Max)),
            RangeDisplayType.Average => (isMirrored ? 0.5f : 0, Normalise(stats.Average)),
            RangeDisplayType.Deviation => (Normalise(stats.Average - stats.Deviation), 2 * stats.Deviation / (ValueRange.Y - ValueRange.X)),
            _ => (0, 0),
        };
        float height = Box.Size.Y;
        _band.FillAlong(Anchor.Bottom, default).Sized(height: Math.Min(1 - position, size) * height);
        _band.Box.Position = new Vector2(0, position * height);
    }

    public void SetRangeUIVisibility(bool isVisible) => _band.Object.ActiveSelf = isVisible && RangeType != RangeDisplayType.None;

    protected override void Build()
    {
        _ground = Object.Add<Background>();
        HasGround = true;
        _band = this.AddChild<Background>("Range");
        BandColour = Palette.Positive;
        _band.Object.ActiveSelf = false;
        ValuesToTexture = this.AddChild<ValuesToTexture>().Fill();
    }

    protected override void OnStart()
    {
        ValuesToTexture.TextureWidth = GraphLength;
        if (InputSource != Source.PitchDetector)
            return;
        _pitchDetector = PerformanceAnalysisManager.Instance?.PitchDetector;
        if (_pitchDetector is null)
            Log.Error("Visualisers", "No pitch detector found");
        _pitchDetector?.OnPitchDetected += TakePitches;
    }

    protected override void OnDestroy() => _pitchDetector?.OnPitchDetected -= TakePitches;

    protected override void Update()
    {
        bool isSample = ++_sampleFrame % SampleFrameCount == 0;
        if (InputSource == Source.VolumeDetector)
            ReadVolume(isSample);
        else if (InputSource == Source.PitchDetector && isSample)
            ReadPitch();
        if (!isSample)
            return;
        if (IsListening && _lastSample != NullValue)
            Remember(_lastSample);
        if (!IsListening && WhenStopped == StopBehaviour.Freeze)
            return;
        if (_ring.Count == GraphLength)
            _ring.Dequeue();
        _ring.Enqueue(_lastSample == NullValue ? 0 : Normalise(_lastSample));
        if (_shown.Length != _ring.Count)
            _shown = new float[_ring.Count];
        _ring.CopyTo(_shown, 0);
        ValuesToTexture.SetValues(_shown);
    }

    private ReadOnlySpan<float> TrimmedHistory
    {
        get
        {
            var all = _history.AsSpan(0, Stats.NumSamples);
            if (InputSource != Source.VolumeDetector)
                return all;
            float threshold = TrimShare * (Stats.Max > 0 ? Stats.Max : 1);
            int first = 0, end = all.Length;
            while (first < end && all[first] < threshold)
                first++;
            while (end > first && all[end - 1] < threshold)
                end--;
            return all[first..end];
        }
    }

    private void ReadVolume(bool isSample)
    {
        if (IsListening)
            _sliceSum += Math.Clamp((VolumeDetector.Instance?.CurrentValue ?? 0) * InputScale, 0, 1);
        if (isSample)
            (_lastSample, _sliceSum) = (_sliceSum / SampleFrameCount, 0);
    }

    private void ReadPitch()
    {
        while (_pitches.TryPeek(out var next) && next.Due < World.Clock.Time)
            _lastSample = _pitches.Dequeue().Pitch;
    }

    /// <summary>Spreads the pitches of a piece over the time until the next one comes.</summary>
    private void TakePitches(IReadOnlyList<float> pitches, float decibels)
    {
        double now = World.Clock.Time;
        double gap = now - _lastPitchUpdate;
        _lastPitchUpdate = now;
        _pitches.Clear();
        if (decibels < VolumeThreshold)
        {
            _pitches.Enqueue((now, NullValue));
            return;
        }
        for (int i = 0; i < pitches.Count; i++)
        {
            if (pitches[i] is > MinPitchValue and < MaxPitchValue)
                _pitches.Enqueue((now + i * gap / pitches.Count, pitches[i]));
        }
    }

    private void Remember(float value)
    {
        Stats = Stats with { Min = Math.Min(Stats.Min, value), Max = Math.Max(Stats.Max, value) };
        if (Stats.NumSamples == MaxHistoryLength)
            return;
        _history[Stats.NumSamples] = value;
        Stats = Stats with { NumSamples = Stats.NumSamples + 1 };
    }

    private float Normalise(float value) => ValueRange.X == ValueRange.Y
        ? 0
        : Math.Clamp((value - ValueRange.X) / (ValueRange.Y - ValueRange.X), 0, 1);

    /// <summary>Silence stays silence.</summary>
    private static float[] Smooth(float[] values, int window)
    {
        int half = window / 2;
        float[] smooth = new float[values.Length];
        for (int i = 0; i < values.Length; i++)
        {
            if (values[i] == 0)
                continue;
            for (int k = i - half; k < i + half; k++)
                smooth[i] += values[k < 0 || k >= values.Length ? i : k] / (2 * half);
        }
        return smooth;
    }
}

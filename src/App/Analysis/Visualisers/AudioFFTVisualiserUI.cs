/*
 * Turns the newest microphone samples into a spectrum and shows a band of it as bars that jump up
 * at once and sink slowly. Build sizes the arrays from the frequency range and the number of bars.
 * In every second Update, Analyse fills _spectrum, the wanted bins go into _visible with their
 * decay, and these are resampled to NumBars values for ValuesToTexture. StartListening and
 * StopListening only set a flag: without it, or without a recording, the bars sink to zero instead
 * of vanishing.
 */
using Mirevo.Engine;
using Mirevo.Voice.Recording;
using NWaves.Transforms;
using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.Analysis.Visualisers;

/// <summary>Which tones the learner's voice is made of at the moment, as bars. Others have to start the microphone.</summary>
public sealed class AudioFFTVisualiserUI : BoxComponent
{
    private const int FFTWidth = 1024;
    /// <summary>
    /// Hz per bin: 16000 / 1024 = 15.625, so the microphone's samples have to come at 16000 a
    /// second for the bars to match FrequencyRange.
    /// </summary>
    private const float BinWidth = 16000f / FFTWidth;

    private readonly RealFft _fft = new(FFTWidth);
    private readonly float[] _samples = new float[2 * FFTWidth];
    private readonly float[] _window = new float[FFTWidth];
    private readonly float[] _spectrum = new float[FFTWidth / 2 + 1];
    private float[] _output = [];
    private float[] _visible = [];
    private int _bottomBin;
    private float _time;
    private bool _rests;

    public int NumBars { get; init; } = 64;

    /// <summary>How slowly bars fall: 0 is a full height in a second, 1 is never.</summary>
    public float PeakDamping { get; set; }

    public float ValueScale { get; set; } = 12;

    /// <summary>Hz.</summary>
    public Vector2 FrequencyRange { get; init; } = new(0, 1200);

    public ValuesToTexture ValuesToTexture { get; private set; } = null!;

    public bool IsListening { get; private set; }

    public void StartListening() => IsListening = true;

    public void StopListening() => IsListening = false;

    protected override void Build()
    {
        ValuesToTexture = this.AddChild<ValuesToTexture>().Fill();
        (ValuesToTexture.TextureWidth, ValuesToTexture.HasBars) = (NumBars, true);
        // With 0 to 1200 Hz the bins run from 0 to 77 (76.8 rounded up), and these 77 are later
        // squeezed into 64 bars. The upper end has to stay within the 513 bins of _spectrum, or
        // Update reads past its end.
        _bottomBin = (int)MathF.Floor(FrequencyRange.X / BinWidth);
        _visible = new float[(int)MathF.Ceiling(FrequencyRange.Y / BinWidth) - _bottomBin];
        _output = new float[NumBars];
    }

    protected override void OnDisable() => IsListening = false;

    protected override void Update()
    {
        _time += World.Clock.Delta;
        if (_rests = !_rests)
            return; // PERF: every second frame looks the same, and costs half.
        // _time also holds the skipped frame, so the speed of the fall doesn't depend on the frame
        // rate. With a damping of 0.5 and 0.04 s gone by, a bar may sink by 0.02.
        float decay = _time * (PeakDamping < 0 ? 1 : 1 - Math.Min(PeakDamping, 1));
        _time = 0;
        bool hears = IsListening && Analyse();
        bool isStill = !hears;
        for (int i = 0; i < _visible.Length; i++)
        {
            // Looks at the value before it changes, so the update in which the last bar reaches 0
            // is still painted.
            isStill &= _visible[i] == 0;
            _visible[i] = Math.Clamp(Math.Max(hears ? ValueScale * _spectrum[_bottomBin + i] : 0, _visible[i] - decay), 0, 1);
        }
        if (isStill)
            return; // Nothing to paint.
        Numbers.Resample(_visible, _output);
        ValuesToTexture.SetValues(_output);
    }

    private bool Analyse()
    {
        if (MVMicrophone.Instance is not { } microphone || !microphone.IsRecording())
            return false;
        int start = Math.Max(microphone.GetSafePosition() - _samples.Length, 0);
        if (!microphone.TryGetCaptureSamples(_samples, start, _samples.Length))
            return false;
        _samples.AsSpan(0, FFTWidth).CopyTo(_window);
        _fft.MagnitudeSpectrum(_window, _spectrum);
        // A sine of amplitude 1 that falls on a bin sums to about 512 there, which this brings
        // back to 1. With a ValueScale of 12, an amplitude of about 0.083 fills a bar.
        for (int i = 0; i < _spectrum.Length; i++)
            _spectrum[i] *= 2f / FFTWidth;
        return true;
    }
}

using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Recording;

/// <summary>Measures how loud a recording is, and for how long somebody spoke.</summary>
internal sealed class VoiceMeter
{
    /// <summary>Samples that are looked at in each frame.</summary>
    private const int SampleWindow = 400;

    private const float Amplifier = 200;
    private const int AveragedFrames = 64;
    private const float LevelThreshold = 0.1f;

    /// <summary>Seconds. Shorter silences belong to speaking.</summary>
    private const float LongestPause = 0.5f;

    private readonly float[] _samples = new float[SampleWindow];
    private readonly Queue<float> _peaks = new(AveragedFrames + 1);

    /// <summary>The loudest sample of this moment, squared and amplified; 0 when nothing was measured in this frame.</summary>
    public float Peak { get; private set; }

    /// <summary>Mean of the last 64 peaks; 0 until there were as many.</summary>
    public float Average { get; private set; }

    /// <summary>Whether somebody speaks. Where nobody tells it, whatever is loud is a voice.</summary>
    public bool? HearsVoice { private get; set; }

    public bool IsSilent => HearsVoice is { } hears ? !hears : Average < LevelThreshold;

    /// <summary>Seconds since there was a signal.</summary>
    public float Silence { get; private set; }

    /// <summary>Seconds of recording.</summary>
    public float Listening { get; set; }

    /// <summary>Seconds of speech in them.</summary>
    public float Speaking { get; set; }

    /// <summary>Nobody records in this frame.</summary>
    public void Rest() => Peak = 0;

    /// <param name="position">Where the next sample goes in the clip.</param>
    /// <param name="delta">Seconds of this frame.</param>
    public void Measure(AudioClip? clip, int position, float delta)
    {
        Peak = 0;
        if (clip is not null && position >= SampleWindow)
            Measure(clip, position - SampleWindow);
        Listening += delta;
        Silence = IsSilent ? Silence + delta : 0;
        if (Silence < LongestPause)
            Speaking += delta;
    }

    private void Measure(AudioClip clip, int start)
    {
        clip.Read(_samples, start);
        foreach (float sample in _samples)
            Peak = Math.Max(Peak, sample * sample * Amplifier);
        _peaks.Enqueue(Peak);
        if (_peaks.Count > AveragedFrames)
            _peaks.Dequeue();
        if (_peaks.Count == AveragedFrames)
            Average = MeanPeak();
    }

    private float MeanPeak()
    {
        float sum = 0;
        foreach (float peak in _peaks)
            sum += peak;
        return sum / _peaks.Count;
    }
}

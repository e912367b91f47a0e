using Mirevo.Engine;

namespace Mirevo.Voice.Recording;

/// <summary>How loud it is, and for how long somebody spoke.</summary>
public sealed partial class MVMicrophone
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
    public float PeakMicLevel { get; private set; }

    /// <summary>Mean of the last 64 peaks; 0 until there were as many.</summary>
    public float AverageMicLevel { get; private set; }

    public bool NoSignalDetected => AverageMicLevel < LevelThreshold;

    /// <summary>Seconds since there was a signal.</summary>
    public float SilenceCounter { get; private set; }

    /// <summary>Seconds of recording. Who measures sets it to 0 first.</summary>
    public float TimeListening { get; set; }

    /// <summary>Seconds of speech in them.</summary>
    public float TimeSpeaking { get; set; }

    protected override void Update()
    {
        PeakMicLevel = 0;
        if (IsRecording())
        {
            Measure();
            CountTime(World.Clock.Delta);
        }
        else if (!MicrophoneAccessError && Recorder.WasUnplugged(_recordingDevice))
        {
            MicrophoneAccessError = true;
            Log.Error("MVMicrophone", "The microphone was unplugged while somebody listened.");
        }
    }

    private void Measure()
    {
        int start = GetCapturePosition() - SampleWindow;
        if (start < 0 || RecordingClip is not { } clip)
            return;
        clip.Read(_samples, start);
        foreach (float sample in _samples)
            PeakMicLevel = Math.Max(PeakMicLevel, sample * sample * Amplifier);
        _peaks.Enqueue(PeakMicLevel);
        if (_peaks.Count > AveragedFrames)
            _peaks.Dequeue();
        if (_peaks.Count == AveragedFrames)
            AverageMicLevel = MeanPeak();
    }

    private float MeanPeak()
    {
        float sum = 0;
        foreach (float peak in _peaks)
            sum += peak;
        return sum / _peaks.Count;
    }

    private void CountTime(float delta)
    {
        TimeListening += delta;
        SilenceCounter = NoSignalDetected ? SilenceCounter + delta : 0;
        if (SilenceCounter < LongestPause)
            TimeSpeaking += delta;
    }
}

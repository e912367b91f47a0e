using Mirevo.Engine.Audio;
using Mirevo.Voice.Recording;
using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.Analysis.Trackers;

/// <summary>Measures in each frame how loud the learner is, or a sound that plays, and notices when they fall silent.</summary>
public sealed class VolumeDetector : Singleton<VolumeDetector>
{
    /// <summary>Samples, 16 ms.</summary>
    private const int SampleWindow = 256;

    /// <summary>Seconds.</summary>
    private const float SilenceStartTimeTrigger = 1;

    private readonly float[] _samples = new float[SampleWindow];
    private float _silence;

    public event Action? OnSilenceStart;

    public event Action? OnSilenceEnd;

    public enum DetectionType
    {
        Peak,
        RMS,
    }

    public DetectionType Type { get; set; } = DetectionType.RMS;

    /// <summary>What is measured in place of the microphone.</summary>
    public AudioSource? Source { get; set; }

    /// <summary>0 to 1; 0 while nothing can be heard.</summary>
    public float CurrentValue { get; private set; }

    /// <summary>What is below it is silence.</summary>
    public float SilenceDetectionThreshold { get; set; } = 0.04f;

    /// <summary>Nothing was heard for a second, and nothing since.</summary>
    public bool SilenceTriggered { get; private set; }

    protected override void Update()
    {
        if (!TakeSamples())
        {
            (CurrentValue, _silence, SilenceTriggered) = (0, 0, false);
            return;
        }
        CurrentValue = Type == DetectionType.RMS ? Numbers.RootMeanSquare(_samples) : Numbers.Max(_samples);
        if (CurrentValue < SilenceDetectionThreshold)
            CountSilence();
        else if (SilenceTriggered)
            EndSilence();
    }

    /// <returns>False if nothing plays or records.</returns>
    private bool TakeSamples()
    {
        if (Source.Exists())
        {
            if (Source!.IsPlaying)
                Source.ReadOutput(_samples);
            return Source.IsPlaying;
        }
        return MVMicrophone.Instance is { } microphone && microphone.IsRecording()
            && microphone.TryGetSamples(_samples, Math.Max(0, microphone.GetSafePosition() - SampleWindow), SampleWindow);
    }

    private void CountSilence()
    {
        _silence += World.Clock.Delta;
        if (SilenceTriggered || _silence < SilenceStartTimeTrigger)
            return;
        SilenceTriggered = true;
        OnSilenceStart?.Invoke();
    }

    private void EndSilence()
    {
        _silence = 0;
        SilenceTriggered = false;
        OnSilenceEnd?.Invoke();
    }
}

using Mirevo.Engine.Audio;
using Mirevo.Voice.Sounds;

namespace Mirevo.Voice.Recording;

/// <summary>Takes the sound on its object back while the learner is heard, or the microphone would hear it, too.</summary>
public sealed class SilenceDuringRecording : Component
{
    private const float FadeTime = 1;

    private float _initVolume;
    private MVMicrophone? _microphone;

    protected override void OnCreate() => _initVolume = Object.Get<AudioSource>().Volume;

    protected override void OnEnable()
    {
        _microphone = MVMicrophone.Instance;
        _microphone?.OnRecordingStateChange += RecordingStateChange;
    }

    protected override void OnDisable() => _microphone?.OnRecordingStateChange -= RecordingStateChange;

    private void RecordingStateChange(bool recording) => Object.Get<AudioSource>().Fade(recording ? 0 : _initVolume, FadeTime);
}

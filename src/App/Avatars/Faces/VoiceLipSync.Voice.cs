using Mirevo.Engine.Audio;
using Mirevo.SceneStaging.Rig;
using Mirevo.Voice.Recording;

namespace Mirevo.Avatars.Faces;

/// <content>Where the voice comes from, and how loud it is.</content>
public sealed partial class VoiceLipSync
{
    /// <summary>The newest samples by which loudness is measured.</summary>
    private const int SampleWindow = 256;

    private readonly float[] _samples = new float[1600];

    public enum VoiceInput
    {
        /// <summary>The learner speaks for this body.</summary>
        Microphone,
        AudioSource,
    }

    public VoiceInput InputSource { get; set; } = VoiceInput.AudioSource;

    public AudioSource? VoiceAudioSource { get; init; }

    /// <summary>Share of a new volume that counts at once; 1 takes all of it.</summary>
    public float VolumeDamping { get; init; } = 1;

    /// <summary>The sum of the newest samples, each without its sign.</summary>
    public float CurrentVolume { get; private set; }

    private bool IsHeard => LipsyncActive && (InputSource == VoiceInput.Microphone
        ? MVMicrophone.Instance is { RecordingClip: not null } microphone && microphone.IsRecording()
        : VoiceAudioSource is { IsPlaying: true });

    /// <returns>Samples a second.</returns>
    private int ReadVoice()
    {
        if (InputSource == VoiceInput.AudioSource)
        {
            VoiceAudioSource!.ReadOutput(_samples);
            return AudioSystem.Rate;
        }
        var microphone = MVMicrophone.Instance!;
        int length = microphone.GetCaptureBufferSize();
        microphone.TryGetSamples(_samples, (microphone.GetSafePosition() - _samples.Length + length) % length, _samples.Length);
        return microphone.GetCaptureSampleRate();
    }

    private void MeasureVolume()
    {
        float volume = 0;
        foreach (float sample in _samples.AsSpan(^SampleWindow..))
            volume += MathF.Abs(sample);
        CurrentVolume += ((volume * Nearness()) - CurrentVolume) * Math.Clamp(VolumeDamping, 0, 1);
    }

    /// <summary>A voice that comes from its place is quieter from afar.</summary>
    private float Nearness()
    {
        if (VoiceAudioSource is not { SpatialBlend: > 0 } voice || PlayerRigManager.Instance?.ActiveRig is not { } rig)
            return 1;
        float distance = Vector3.Distance(rig.CameraTransform.Position, voice.Transform.Position);
        return distance < voice.MinDistance ? 1
            : distance > voice.MaxDistance ? 0
            : voice.MinDistance / distance * voice.SpatialBlend;
    }
}

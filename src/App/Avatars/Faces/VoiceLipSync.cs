using Mirevo.Engine.Audio;

namespace Mirevo.Avatars.Faces;

/// <summary>Moves the mouth with a voice.</summary>
public sealed class VoiceLipSync : Component
{
    public enum VoiceInput
    {
        /// <summary>The learner speaks for this body.</summary>
        Microphone,
        AudioSource,
    }

    public bool LipsyncActive { get; set; }

    public VoiceInput InputSource { get; set; } = VoiceInput.AudioSource;

    public AudioSource? VoiceAudioSource { get; set; }
}

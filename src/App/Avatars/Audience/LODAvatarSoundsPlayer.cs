using Mirevo.Engine.Audio;
using Mirevo.Voice.Sounds;

namespace Mirevo.Avatars.Audience;

/// <summary>Lets somebody of an audience make a sound of the bank, such as a cough.</summary>
public sealed class LODAvatarSoundsPlayer : Component
{
    public void PlaySound(string soundName) => AudioController.Instance?.Play(soundName, Object.Get<AudioSource>());
}

using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;

namespace Mirevo.Avatars.Motion.Clips;

/// <summary>Lets scripts start a clip on its object, by name or the one called "Play", or else the object's sound.</summary>
public sealed class AnimationTarget : ScriptTarget
{
    private AnimationPlayer? _animator;
    private AudioSource? _audioSource;

    public override void SetCommand(string command)
    {
        if (_animator is { } player)
            player.Play(command.Length > 0 ? command : "Play").Time = 0;
        else
            _audioSource?.Play();
    }

    protected override void OnStart() => (_animator, _audioSource) = (Object.Find<AnimationPlayer>(), Object.Find<AudioSource>());
}

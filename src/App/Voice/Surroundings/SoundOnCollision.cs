using Mirevo.Engine.Audio;
using Mirevo.Engine.Physics;
using Mirevo.Voice.Sounds;

namespace Mirevo.Voice.Surroundings;

/// <summary>Lets a thing sound when it is hit, with its clips in turn.</summary>
public sealed class SoundOnCollision : Component
{
    private int _next;

    public IReadOnlyList<AudioClip> CollisionSounds { get; init; } = [];

    /// <summary>Sounds also when something comes into its trigger volume.</summary>
    public bool SoundsOnTrigger { get; init; }

    protected override void OnContact(Contact contact) => Play();

    protected override void OnTriggerEnter(Collider other)
    {
        if (SoundsOnTrigger)
            Play();
    }

    private void Play()
    {
        if (CollisionSounds.Count == 0)
            return;
        AudioUtility.PlayOnceAtPosition(CollisionSounds[_next], Transform.Position);
        _next = (_next + 1) % CollisionSounds.Count;
    }
}

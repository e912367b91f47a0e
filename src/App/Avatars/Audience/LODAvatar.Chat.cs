using System.Collections;
using Mirevo.Engine.Audio;
using Mirevo.People;

namespace Mirevo.Avatars.Audience;

/// <content>They talk to whoever sits beside them. Nobody has to understand a word.</content>
public sealed partial class LODAvatar
{
    /// <summary>Of a voice among the murmur that all make together.</summary>
    private const float ChatVolume = 0.35f;

    /// <summary>A second.</summary>
    private const float Syllables = 4.3f;

    private Transform? _lookBefore;
    private MixerGroup _groupBefore;

    /// <summary>Busy with a neighbour: this is no voice that others turn to.</summary>
    public bool IsChatting { get; private set; }

    internal void TurnTo(LODAvatar neighbour)
    {
        (IsChatting, _lookBefore) = (true, LookAtTarget);
        SetLookAt(neighbour.GetHeadTransform());
        _groupBefore = AudioSource?.Group ?? default;
    }

    internal void TurnBack()
    {
        if (!IsChatting || !this.Exists())
            return;
        IsChatting = false;
        SetLookAt(_lookBefore);
        if (AudioSource is { } voice)
        {
            voice.Stop();
            (voice.Volume, voice.Loop, voice.Group) = (1, false, _groupBefore);
        }
    }

    /// <param name="murmur">Lends its sound, which becomes a voice by its syllables.</param>
    internal IEnumerator ChatCR(AudioSource murmur, float seconds)
    {
        if (AudioSource is not { } voice || murmur.Clip is not { } clip)
            yield break;
        (voice.Clip, voice.Group, voice.Loop, voice.Volume) = (clip, murmur.Group, true, 0);
        voice.Time = Random.Shared.NextSingle() * clip.Seconds;
        voice.Play();
        Animate("talk", Stances.Neutral);
        for (float time = 0; time < seconds && this.Exists(); time += World.Clock.Delta)
        {
            voice.Volume = ChatVolume * MathF.Abs(MathF.Sin(MathF.PI * Syllables * time)) * (0.6f + (0.4f * MathF.Sin(2.1f * time)));
            yield return null;
        }
        voice.Stop();
    }
}

using System.Collections;
using Mirevo.Avatars;
using Mirevo.Avatars.Audience;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Environments;
using Mirevo.Voice.Sounds;

namespace Mirevo.Dialogs.Speaking;

/// <summary>Who speaks a line: one of the people, a prop such as a telephone, or somebody in the audience. Or nobody.</summary>
internal sealed class Speaker
{
    private readonly AudioSource? _source;

    private Speaker(Avatar? avatar, AudioSource? source) => (Avatar, _source) = (avatar, source);

    public static Speaker Nobody { get; } = new(null, null);

    public Avatar? Avatar => field.Exists() ? field : null;

    public AudioSource? Source => _source.Exists() ? _source : null;

    /// <summary>As captions and questions call them.</summary>
    public string Name => Avatar is { } avatar ? TextUtils.Capitalise(avatar.Object.Name) : Caller;

    /// <summary>Who it is that speaks through a prop or out of the audience; otherwise empty.</summary>
    public string Caller { get; private init; } = "";

    /// <summary>Who is missing is logged, and nothing is heard of them.</summary>
    public static Speaker Find(string character)
    {
        if (character.Length == 0)
            return Nobody;
        var prop = EnvironmentManager.Instance?.FindLoadedProp(character);
        // Somebody who is not in the room now may be on the telephone.
        if (AvatarManager.Instance?.GetAvatar(character, errorOnNotFound: false) is { } avatar && (prop is null || avatar.Object.ActiveInTree))
            return new Speaker(avatar, avatar.VoiceSource);
        var thing = prop ?? ScriptTarget.Find(character, warnIfMissing: false)?.Object;
        if (thing?.FindInChildren<AudioSource>() is { } source)
        {
            bool isInAudience = thing.Find<LODAvatar>() is not null;
            return new Speaker(null, source) { Caller = isInAudience ? Localisation.GetText("freeform/fromAudience") : prop is null ? "" : character };
        }
        Log.Error("Dialogs", $"Nobody called {character} is here to speak");
        return Nobody;
    }

    /// <param name="time">Seconds into it.</param>
    public void Say(PartAudio audio, float time)
    {
        Say(audio.Clip);
        if (Source is not { } source || audio.Clip is null)
            return;
        if (time > 0)
            source.Time = time;
        if (audio.Group is { } group)
            source.StartRoutine(PlayThroughCR(source, Mixer.GetAudioMixerGroup(group)));
    }

    /// <param name="clip">Null silences.</param>
    public void Say(AudioClip? clip)
    {
        if (Avatar is { } avatar)
        {
            avatar.Say(clip);
            return;
        }
        Source?.Clip = clip;
        if (clip is not null)
            Source?.Play();
    }

    /// <summary>How far the sound is, in seconds; null while it does not play.</summary>
    public float? FindTime(PartAudio audio) =>
        Source is { IsPlaying: true } source && source.Clip == audio.Clip ? source.Time : null;

    private static IEnumerator PlayThroughCR(AudioSource source, MixerGroup group)
    {
        var own = source.Group;
        source.Group = group;
        yield return Wait.While(() => source.IsPlaying);
        source.Group = own;
    }
}

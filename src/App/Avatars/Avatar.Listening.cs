using Mirevo.Engine.Audio;

namespace Mirevo.Avatars;

/// <content>While the learner speaks, people nod and say "mhm"; while they think about an answer, they hum.</content>
public sealed partial class Avatar
{
    /// <summary>Said one after the other while listening or thinking.</summary>
    public IReadOnlyList<AudioClip> Interjections { get; set; } = [];

    public void SetListeningToUserBehaviour(bool onOff)
    {
    }

    public void SetThinkingBehaviour(bool onOff)
    {
    }

    /// <summary>Takes those in the learner's language whose names contain this character's.</summary>
    public void LoadInterjectionClips(IEnumerable<InterjectionAudioData> data)
    {
    }
}

/// <summary>Short sounds of a language, such as "mhm", with the speaker's name in that of each clip.</summary>
public sealed record InterjectionAudioData(string LanguageCode, IReadOnlyList<AudioClip> AudioClips);

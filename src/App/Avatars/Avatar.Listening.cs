using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.People.Moves;
using Mirevo.Voice.Recording;

namespace Mirevo.Avatars;

/// <content>While the learner speaks, people nod and say "mhm"; while they think about an answer, they hum.</content>
public sealed partial class Avatar
{
    /// <summary>Seconds of listening before anybody reacts.</summary>
    private const float Patience = 5;

    private const float WaitAfterSilenceForInterjection = 0.5f;
    private const float MinPeriodBetweenInterjections = 3;

    /// <summary>Seconds from one nod to the next.</summary>
    private static readonly Vector2 _nodGap = new(3, 10);

    private bool _listening;
    private float _listeningTime;
    private float _silence;
    private bool _userHasSpoken;

    // One chance for each pause of the learner.
    private bool _hasReacted;
    private double _nextNod;
    private double _lastInterjection;
    private int _nextInterjection;
    private bool _thinking;
    private float _thinkingTime;
    private float _firstThought;
    private float _betweenThoughts;

    /// <summary>Said one after the other while listening or thinking.</summary>
    public IReadOnlyList<AudioClip> Interjections { get; set; } = [];

    public void SetListeningToUserBehaviour(bool onOff)
    {
        _listening = onOff;
        (_listeningTime, _silence, _lastInterjection) = (0, 0, 0);
        (_userHasSpoken, _hasReacted) = (false, false);
    }

    public void SetThinkingBehaviour(bool onOff)
    {
        _thinking = onOff;
        (_thinkingTime, _lastInterjection) = (0, 0);
        (_firstThought, _betweenThoughts) = (Random.Shared.Between(2, 5), Random.Shared.Between(3, 7));
    }

    /// <summary>Takes those in the learner's language whose names contain this character's.</summary>
    public void LoadInterjectionClips(IEnumerable<InterjectionAudioData> data)
    {
        List<AudioClip> clips =
        [
            .. data.Where(static language => language.LanguageCode == AppSettings.CurrentLanguageCode)
                .SelectMany(static language => language.AudioClips)
                .Where(clip => clip.Name.Contains(Object.Name, StringComparison.OrdinalIgnoreCase)),
        ];
        clips.Shuffle();
        Interjections = clips;
    }

    private void Listen()
    {
        if (!_listening || MVMicrophone.Instance is not { } microphone)
            return;
        _listeningTime += World.Clock.Delta;
        if (_listeningTime < Patience)
            return;
        HearUser(isSilent: microphone.NoSignalDetected);
        if (!_userHasSpoken || World.Clock.Time <= _nextNod)
            return;
        Animate(AvatarAnimation.Nod, findExactMatch: true);
        _nextNod = World.Clock.Time + Random.Shared.Between(_nodGap.X, _nodGap.Y);
    }

    private void HearUser(bool isSilent)
    {
        if (!isSilent)
        {
            if (!_userHasSpoken)
                _nextNod = World.Clock.Time + Random.Shared.Between(_nodGap.X, _nodGap.Y);
            (_silence, _userHasSpoken, _hasReacted) = (0, true, false);
            return;
        }
        _silence += World.Clock.Delta;
        bool isDue = World.Clock.Time - _lastInterjection > MinPeriodBetweenInterjections;
        if (_hasReacted || !_userHasSpoken || !isDue || _silence <= WaitAfterSilenceForInterjection)
            return;
        if (AvatarManager.Instance?.GetLookedAtAvatar() == this)
            Interject();
        (_hasReacted, _lastInterjection) = (true, World.Clock.Time);
    }

    private void Think()
    {
        if (!_thinking)
            return;
        _thinkingTime += World.Clock.Delta;
        if (_thinkingTime < _firstThought || World.Clock.Time - _lastInterjection <= _betweenThoughts)
            return;
        Interject();
        _lastInterjection = World.Clock.Time;
    }

    private void Interject()
    {
        if (Interjections.Count == 0)
            return;
        _nextInterjection %= Interjections.Count; // The list may be shorter than the one before.
        Say(Interjections[_nextInterjection++]);
    }
}

/// <summary>Short sounds of a language, such as "mhm", with the speaker's name in that of each clip.</summary>
public sealed record InterjectionAudioData(string LanguageCode, IReadOnlyList<AudioClip> AudioClips);

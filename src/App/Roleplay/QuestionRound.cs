using System.Collections;
using Mirevo.Avatars.Audience;
using Mirevo.Engine.Timing;

namespace Mirevo.Roleplay;

/// <summary>Who in an audience asks which question, and whose hand is up.</summary>
public sealed class QuestionRound
{
    /// <summary>Where hands lie and come back to: movements of one group fit each other.</summary>
    private static readonly string[] _raiseHandGroups = ["handsLap", "handsThighs"];

    /// <summary>Seconds until a hand is up.</summary>
    private const float RaiseTime = 1;

    /// <summary>Seconds in which everybody sees whose hands are up.</summary>
    private const float SeenTime = 1;

    private readonly LODAvatarActions? _actions;
    private readonly List<LODAvatar> _order;
    private readonly Dictionary<LODAvatar, string> _groups = [];
    private readonly HashSet<LODAvatar> _handsUp = [];

    /// <param name="audience">Null where there is none.</param>
    public QuestionRound(LODAvatarSetup? audience, int questions)
    {
        _actions = audience?.GetAvatarActionComponent();
        _order = PickOrder(audience?.GetActionAvailableAvatars() ?? [], questions);
        _actions?.ActiveAvatars.Clear();
        foreach (var avatar in _order.Distinct())
        {
            _groups[avatar] = _raiseHandGroups[Random.Shared.Next(_raiseHandGroups.Length)];
            audience!.SetupRandomAvatarVoice(avatar);
            _actions?.ActiveAvatars.Add(avatar);
        }
    }

    /// <summary>Everybody once before anybody asks again, and nobody twice running, in random order. Nobody if nobody is there.</summary>
    public static List<T> PickOrder<T>(IReadOnlyCollection<T> people, int questions) where T : class
    {
        var order = new List<T>();
        while (people.Count > 0 && order.Count < questions)
        {
            var pass = people.ToList();
            pass.Shuffle();
            if (pass.Count > 1 && order.Count > 0 && pass[0] == order[^1])
                (pass[0], pass[1]) = (pass[1], pass[0]);
            order.AddRange(pass.Take(questions - order.Count));
        }
        return order;
    }

    /// <returns>Null if nobody is there, or no longer.</returns>
    public LODAvatar? FindAsker(int question) => _order.ElementAtOrDefault(question) is { } avatar && avatar.Exists() ? avatar : null;

    /// <summary>Of all who still have something to ask. It ends when the learner has seen them.</summary>
    public IEnumerator RaiseHandsCR(int fromQuestion)
    {
        foreach (var avatar in _order.Skip(fromQuestion).Distinct().Where(avatar => avatar.Exists() && _handsUp.Add(avatar)))
            avatar.StartRoutine(RaiseHandCR(avatar));
        yield return Wait.Seconds(_handsUp.Count > 0 ? RaiseTime + SeenTime : 0);
    }

    public void LowerHands()
    {
        foreach (var avatar in _handsUp.Where(static avatar => avatar.Exists()))
            Move(avatar, "hand-raise-down");
        _handsUp.Clear();
    }

    /// <summary>Brings the learner near to whoever asks, or with a headset marks them.</summary>
    public async Task Single(LODAvatar asker, bool isOn)
    {
        if (_actions is null)
            return;
        if (AppSettings.Features.VR)
            _actions.ToggleIndicatorState(asker, isOn);
        else if (isOn)
            await _actions.ZoomInOnAvatarAsync(asker, 1);
        else
            await _actions.ZoomOutFromAvatarAsync(1);
    }

    private IEnumerator RaiseHandCR(LODAvatar avatar)
    {
        Move(avatar, "hand-raise-up");
        yield return Wait.Seconds(RaiseTime);
        if (_handsUp.Contains(avatar))
            Move(avatar, "hand-raise-hold");
    }

    private void Move(LODAvatar avatar, string animation) => _actions?.AnimateAvatarAsync(avatar, animation, _groups[avatar]);
}

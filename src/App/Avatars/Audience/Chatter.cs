using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;

namespace Mirevo.Avatars.Audience;

/// <summary>
/// While the murmur on its object plays, some of the audience turn to a neighbour and talk: part of the murmur comes from them.
/// </summary>
/// <param name="audience">Whoever is in the hall by then.</param>
public sealed class Chatter(IReadOnlyList<LODAvatar> audience) : Component
{
    /// <summary>Metres between two seats of one row.</summary>
    private const float NextSeat = 1;

    /// <summary>Share of the audience that talks or is talked to.</summary>
    private const float Share = 0.5f;

    /// <summary>Seconds until somebody who found nobody to talk to looks round again.</summary>
    private const float Patience = 2;

    private readonly List<Routine> _talks = [];
    private double _nextTry;

    private AudioSource Murmur => Object.Get<AudioSource>();

    protected override void Update()
    {
        if (!Murmur.IsPlaying)
        {
            if (_talks.Count > 0)
                EndTalks();
            return;
        }
        _talks.RemoveAll(static talk => talk.IsDone); // Another audience has come.
        if (_talks.Count > 0 || World.Clock.Time < _nextTry)
            return;
        _nextTry = World.Clock.Time + Patience;
        _talks.AddRange(FindPairs().Select(pair => StartRoutine(TalkCR(pair.One, pair.Other))));
    }

    protected override void OnDestroy() => EndTalks();

    private void EndTalks()
    {
        _talks.ForEach(static talk => talk.Stop());
        _talks.Clear();
        _nextTry = 0;
    }

    private List<(LODAvatar One, LODAvatar Other)> FindPairs()
    {
        var people = audience.ToList();
        people.Shuffle();
        int most = (int)(people.Count * Share);
        var busy = new HashSet<LODAvatar>();
        var pairs = new List<(LODAvatar, LODAvatar)>();
        foreach (var one in people)
        {
            if (busy.Count + 1 < most && !busy.Contains(one) && people.Find(other => other != one && !busy.Contains(other) && IsBeside(one, other)) is { } neighbour)
            {
                pairs.Add((one, neighbour));
                busy.UnionWith([one, neighbour]);
            }
        }
        return pairs;
    }

    private static bool IsBeside(LODAvatar one, LODAvatar other) =>
        Vector3.Distance(one.Transform.Position, other.Transform.Position) < NextSeat && one.Transform.Position.Y == other.Transform.Position.Y;

    private IEnumerator TalkCR(LODAvatar one, LODAvatar other)
    {
        yield return Wait.Seconds(Random.Shared.Between(0, 2)); // Not all at once.
        if (!one.Exists() || !other.Exists())
            yield break;
        one.TurnTo(other);
        other.TurnTo(one);
        try
        {
            for (; one.Exists() && other.Exists(); (one, other) = (other, one))
            {
                yield return one.ChatCR(Murmur, Random.Shared.Between(1.5f, 5));
                yield return Wait.Seconds(Random.Shared.Between(0.2f, 1.2f));
            }
        }
        finally
        {
            one.TurnBack();
            other.TurnBack();
        }
    }
}

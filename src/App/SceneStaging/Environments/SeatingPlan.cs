using Mirevo.Avatars;

namespace Mirevo.SceneStaging.Environments;

/// <summary>Finds everybody a place of their own, whatever they have wished for.</summary>
public static class SeatingPlan
{
    /// <summary>Metres that two people need between them: some places of a room are for one or the other.</summary>
    private const float ElbowRoom = 0.5f;

    /// <summary>Degrees between two people, seen from the learner, so that nobody stands behind anybody.</summary>
    private const float Sight = 9;

    /// <summary>Wishes come first. The others get chairs, then places to stand, and never one that is the learner's.</summary>
    /// <param name="wishes">Null for who has none.</param>
    /// <param name="places">All that the room has, in their order.</param>
    /// <param name="learner">Where the learner is now.</param>
    /// <returns>A place for each wish; null once the room is full.</returns>
    public static T?[] Make<T>(IReadOnlyList<T?> wishes, IEnumerable<T> places, T? learner) where T : class, ISeat
    {
        var taken = new List<T>();
        if (learner is not null)
            taken.Add(learner);
        var plan = wishes.Select(wish => Take(wish)).ToArray();
        var others = places.Where(static place => !place.IsForLearner).OrderBy(static place => place.StandingSeat || place.BedSeat).ToList();
        for (int i = 0; i < plan.Length; i++)
            plan[i] ??= Take(others.Find(place => IsFree(place) && (!place.StandingSeat || IsInSight(place))) ?? others.Find(IsFree));
        return plan;

        T? Take(T? place)
        {
            if (place is null || !IsFree(place))
                return null;
            taken.Add(place);
            return place;
        }

        bool IsFree(T place) =>
            taken.TrueForAll(other => Vector3.Distance(other.Position, place.Position) >= ElbowRoom);

        bool IsInSight(T place) => learner is null || taken.TrueForAll(other =>
            other == learner || MathF.Abs(Angles.Difference(DirectionOf(other), DirectionOf(place))) >= Sight);

        float DirectionOf(T place)
        {
            var way = place.Position - learner!.Position;
            return MathF.Atan2(way.X, way.Z) * Angles.ToDegrees;
        }
    }
}

namespace Mirevo.LocalServices.Profiles;

/// <summary>
/// How far somebody is with a unit, as one session of theirs has it. Where several are known, this alone decides which counts,
/// in whatever order they arrive: what began before the learner last chose to start the unit again is over, and of the rest the
/// furthest counts.
/// </summary>
/// <param name="Start">UTC, like the restart.</param>
/// <param name="Restart">When the learner last chose to start the unit again; null if they never did.</param>
/// <param name="Percentage">0 to 100.</param>
public readonly record struct UnitProgress(DateTime Start, DateTime? Restart, float Percentage, bool IsCompleted, float SecondsPlayed)
{
    /// <summary>The learner has reached more, or has started again since.</summary>
    public bool IsFurtherThan(UnitProgress other, DateTime now)
    {
        if (other.IsOverSince(Restart, now))
            return true;
        return !IsOverSince(other.Restart, now)
            && (Percentage, IsCompleted).CompareTo((other.Percentage, other.IsCompleted)) > 0;
    }

    /// <summary>It is at least as far. Of two that are equally far, the later session counts, and of one session the longer play.</summary>
    public bool CountsOver(UnitProgress other, DateTime now) => IsFurtherThan(other, now)
        || (!other.IsFurtherThan(this, now)
            && (Order(Start, now), SecondsPlayed).CompareTo((Order(other.Start, now), other.SecondsPlayed)) >= 0);

    /// <summary>Finds the one that counts among all that are known of a unit.</summary>
    public static T Choose<T>(IEnumerable<T> all, Func<T, UnitProgress> progress, DateTime now) => all
        .OrderBy(one => Order(progress(one).Start, now))
        .Aggregate((best, next) => progress(next).CountsOver(progress(best), now) ? next : best);

    /// <summary>Progress by completed checkpoints, in the order in which they were passed.</summary>
    /// <param name="checkpoints">Each is the unit's progress there, or adds to it.</param>
    public static float Add(IEnumerable<(float Percentage, bool IsRelative)> checkpoints) => checkpoints.Aggregate(
        0f, static (sum, one) => one.IsRelative ? sum + one.Percentage : Math.Max(sum, one.Percentage));

    /// <summary>A time in the future came from a wrong clock, and counts as earlier than all others.</summary>
    private static long Order(DateTime time, DateTime now) => time > now ? time.Ticks - DateTime.MaxValue.Ticks : time.Ticks;

    private bool IsOverSince(DateTime? restart, DateTime now) => restart is { } time && Order(Start, now) < Order(time, now);
}

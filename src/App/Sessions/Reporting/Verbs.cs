namespace Mirevo.Sessions.Reporting;

/// <summary>What learners do. The backend gets the name with a small first letter.</summary>
public enum Verbs
{
    Passed,
    Rated,
    Embodied,
    Accepted,
    Read,
    Said,
    Measured,
    Conversed,
    Observed,
    Scored,
    Completed,
    Watched,
    Segmented,
    Feedbacked,
    Clicked,
    Error,
    Posted,
}

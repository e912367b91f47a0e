namespace Mirevo.Sessions.Reporting;

/// <summary>The learner opened something to read.</summary>
/// <param name="Source">Where it stands, such as "journal".</param>
public sealed record ReadEvent(string Source);

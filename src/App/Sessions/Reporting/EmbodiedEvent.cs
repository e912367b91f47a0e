namespace Mirevo.Sessions.Reporting;

/// <summary>Who the learner has become.</summary>
public sealed record EmbodiedEvent(string Gender, string RaceGroup, string AgeGroup);

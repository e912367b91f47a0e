namespace Mirevo.Sessions.Reporting;

/// <summary>A round in which the learner watched out for certain behaviour.</summary>
public sealed record ObservedEvent(
    IReadOnlyList<ObservedBehaviour> Observations, int Attempt, int PercentageCorrect, int MaxObservations, int LivesUsed);

/// <param name="Time">Seconds from the start of the round.</param>
public sealed record ObservedBehaviour(string Id, string? Category, bool Correct, float Time, string? Description);

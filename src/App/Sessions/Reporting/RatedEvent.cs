namespace Mirevo.Sessions.Reporting;

/// <summary>An answer to a question of a survey.</summary>
/// <param name="Min">The lowest rating that could be given.</param>
/// <param name="Text">The question as the learner read it.</param>
public sealed record RatedEvent(string QuestionID, int Rating, int Min, int Max, string Text);

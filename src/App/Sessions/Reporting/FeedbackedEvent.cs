namespace Mirevo.Sessions.Reporting;

/// <summary>What the learner ticked when they were asked for their opinion.</summary>
/// <param name="QuestionText">The question as the learner read it.</param>
public sealed record FeedbackedEvent(string QuestionID, string QuestionText, IReadOnlyList<FeedbackedResponse> Responses);

public sealed record FeedbackedResponse(string OptionID, string OptionText);

namespace Mirevo.Sessions.Reporting;

/// <summary>A conversation in which the learner chose what to say.</summary>
/// <param name="Result">The categories of all responses, one behind the other.</param>
/// <param name="Time">Seconds, all responses together.</param>
public sealed record ConversedEvent(IReadOnlyList<ConversedResponse> Responses, string Result, float Time);

/// <param name="McqID">Names the choice.</param>
public sealed record ConversedResponse(string McqID, string ResponseID, string? Category, float Time, string? Text);

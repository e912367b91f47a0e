namespace Mirevo.Sessions.Reporting;

/// <summary>The learner looked at a part of their results.</summary>
public sealed record ClickedEvent(string Id, string? Context = null);

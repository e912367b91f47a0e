namespace Mirevo.Sessions.Reporting;

/// <summary>What is reported of a checkpoint with the verb <see cref="Verbs.Passed"/>.</summary>
/// <param name="Time">Seconds played.</param>
/// <param name="CompletionContribution">The checkpoint's own percentage.</param>
/// <param name="ModuleCompletion">The unit's progress after it.</param>
public sealed record PassedEvent(float Time, float CompletionContribution, float ModuleCompletion, string Context);

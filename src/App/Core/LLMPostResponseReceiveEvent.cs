namespace Mirevo.Core;

/// <summary>The language model answered, or failed to.</summary>
public sealed record LLMPostResponseReceiveEvent(bool RequestSuccessful) : EventBase;

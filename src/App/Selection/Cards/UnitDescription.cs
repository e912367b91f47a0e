using Mirevo.Sessions.Units;

namespace Mirevo.Selection.Cards;

/// <summary>What a card tells about a unit.</summary>
public sealed record UnitDescription
{
    public required string Title { get; init; }

    public string Description { get; init; } = "";

    /// <summary>A picture file.</summary>
    public string? Image { get; init; }

    public string? PartnerLogo { get; init; }

    /// <summary>Minutes.</summary>
    public int Duration { get; init; }

    public bool CaptionsAvailable { get; init; }

    public LLMUsage LlmUsage { get; init; }
}

/// <summary>How a unit stands for the learner, which changes while its card is shown.</summary>
/// <param name="Percentage">0 to 100: what the learner has played.</param>
/// <param name="Downloaded">0 to 1 while the unit is on its way.</param>
/// <param name="IsFresh">It has just come, and starts when it is chosen again.</param>
public readonly record struct UnitState(
    StatusUI.Status Status, float Percentage = 0, float? Downloaded = null, bool CanRestart = false, bool IsFresh = false);

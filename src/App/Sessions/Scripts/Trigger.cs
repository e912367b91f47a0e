namespace Mirevo.Sessions.Scripts;

/// <summary>Makes something happen in the scene while a line is spoken or when a step begins.</summary>
public sealed record Trigger : ITimed
{
    public TriggerType TriggerType { get; init; }

    /// <summary>The script target that gets the command.</summary>
    public string Target { get; init; } = "";

    /// <summary>The command.</summary>
    public string? AnimationID { get; init; }

    public string LocalisationID { get; init; } = "";

    public string? Section { get; init; }

    public string? SlideBankID { get; init; }

    public string? JournalBankID { get; init; }

    /// <inheritdoc/>
    public float TimeCode { get; init; }
}

public enum TriggerType
{
    None = 0,
    ScriptTarget = 4,
    SlideBank = 6,
    JournalBank = 7,
}

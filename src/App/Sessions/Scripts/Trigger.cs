using Newtonsoft.Json.Linq;

namespace Mirevo.Sessions.Scripts;

/// <summary>Makes something happen in the scene while a line is spoken or when a step begins.</summary>
public sealed record Trigger : ITimed
{
    public TriggerType TriggerType { get; init; }

    /// <summary>The script target that gets the command, or the object that is called.</summary>
    public string Target { get; init; } = "";

    /// <summary>The command.</summary>
    public string? AnimationID { get; init; }

    public string LocalisationID { get; init; } = "";

    public string? Section { get; init; }

    public string? SlideBankID { get; init; }

    public string? JournalBankID { get; init; }

    /// <summary>A method of one of the target's components, or a property to set.</summary>
    public string Call { get; init; } = "";

    /// <summary>What the method gets or the property becomes; without it, what the event hands over.</summary>
    public JToken? With { get; init; }

    /// <inheritdoc/>
    public float TimeCode { get; init; }
}

public enum TriggerType
{
    None = 0,
    ScriptTarget = 4,
    SlideBank = 6,
    JournalBank = 7,
    Call = 8,
}

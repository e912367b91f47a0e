namespace Mirevo.Engine.UI.Animation;

/// <summary>One way in which an interface object can show itself, and what leads there.</summary>
/// <param name="Clip">Plays on entering and leaves the object as it ends; null changes nothing.</param>
public sealed record AnimatorState(string Name, Clip? Clip = null)
{
    /// <summary>What a panel goes through that opens and closes by the triggers "Open" and "Close", or is hidden by "Cover".</summary>
    public static IReadOnlyList<AnimatorState> OfPanel { get; } =
    [
        new("Resting"),
        new("Opening", Clip.Appear) { Trigger = "Open" },
        new("Closing", Clip.Leave) { Trigger = "Close" },
        new("Covered", Clip.Leave) { Trigger = "Cover" },
    ];

    /// <summary>This trigger leads here.</summary>
    public string? Trigger { get; init; }

    /// <summary>Leads here as soon as it is true.</summary>
    public Func<StateAnimator, bool>? Condition { get; init; }

    /// <summary>The only state from which trigger and condition lead here; null for any.</summary>
    public string? From { get; init; }

    /// <summary>Comes when the clip has ended.</summary>
    public string? Next { get; init; }

    public bool Loops { get; init; }

    /// <summary>The clip shows this number of the animator as it is, in place of time.</summary>
    public string? Number { get; init; }
}

/*
 * Keeps the keys noticed in the current round, so that OnComplete sends the missed trigger only
 * for behaviours that OnNoticed has not marked. OnRound empties the set, or a key from an earlier
 * round would suppress that mark.
 */
namespace Mirevo.Activities.Observing.Screens;

/// <summary>Marks the rows of a table that is on the screen already.</summary>
public sealed class SlideModifyObservationTable : ObservationAddon
{
    private readonly HashSet<string> _noticed = [];

    public string CorrectTrigger { get; set; } = "guessed";

    public string IncorrectTrigger { get; set; } = "missed";

    protected override void OnRound() => _noticed.Clear();

    protected override void OnNoticed(Observation one)
    {
        _noticed.Add(one.Key);
        Mark(one, CorrectTrigger);
    }

    protected override void OnComplete(Observation? one)
    {
        if (one is not null && !_noticed.Contains(one.Key))
            Mark(one, IncorrectTrigger);
    }
}
